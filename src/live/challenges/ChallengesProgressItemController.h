#pragma once
#include "gamedata/GameMode.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/ChallengesManager.h"

class Button;
class Card;
class ChallengesTavernProgressUIController;
class Image;
class Text;

// The five games of a challenge, the chests that wait at their end, and the one button for what comes next:
// begin for a fee, go on, the next game, a lost one again for a fee, or take the chests. It stands in the
// challenge's menu and below the result of each of its games.
class ChallengesProgressItemController : public Component {
 public:
  FIELDS(ChallengesProgressItemController)
  ENUM(ButtonState, play, nextGame, restartGame, completeChallenge)
  static inline Event<>& OnChallengeStatusUpdated = ChallengesManager::OnChallengeStatusUpdated;

  FIELD(Ref<Text>, headlineText, rewardText, playButtonText);
  FIELD(Ref<Card>, rewardCard0, rewardCard1, rewardCard2);
  FIELD(Ref<Button>, playButton);
  FIELD(Ref<SceneObject>, savedGameIcon, progressMaskImage);
  FIELD(List<Ref<ChallengesTavernProgressUIController>>, tavernProgressUIs);
  Held<ChallengeData> challengeData;
  ButtonState currentButtonState = ButtonState::play;
  Template SaveGameMenuPrefab{"SaveGameMenu"},
      ChallengesBareBonesDraftMenuPrefab{"ChallengesBareBonesDraftMenu"};

  void Setup(Held<ChallengeData> challengeData);
  void UpdateButtonState(ButtonState state);
  Held<GameMode> GetGameMode() const;
  void CheckSaveGame(Held<GameMode> gameMode);
  void HandleOnChallengeStatusUpdated();

  // ---- the button (ChallengeStart.cpp)
  void Play();
  void DisplaySaveGameMenu(Held<GameMode> gameMode);
  void StartGame();
  void NextGame();
  void RestartGame();
  Co CoStartGame();
  Co CoNextGame();
  int GetShapeShifterDifficulty() const;

  // ---- the reward
  void CompleteChallenge();
  Co CoRewardAnimation();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void FadeUnlessPayable();  // what the button says
  void ShowReward();
  void ShowGames();
  void Lock(const std::string& term);
  bool HasSavedRun(const Held<GameMode>& gameMode) const;
  Co CoLetGo();  // of a spell or an item, before a game with bare bones
  void GrowShapes();
  int Fee() const;              // of the game to be played
  int NewTryFee() const;        // of a lost game
  bool IsTooLate() const;       // to pay for it: the day is over
  Co CoLockWhenTooLate();
  static bool CanPay(int fee);  // the player is told what is missing
  void PrepareRun();            // the game to be played, as the run's set-up
  void LaunchRun();
  bool isBusy = false;      // a game is about to begin: nothing is paid twice
  bool hasKeptAll = false;  // he was asked what to give up, and turned back
};
