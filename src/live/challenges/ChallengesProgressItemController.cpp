/*
 * Fills a panel with the state of one challenge and settles what its single button says and
 * whether it can be pressed. Setup rebuilds the texts, the reward and the row of games from the
 * challenge data, and runs again each time the status event is raised while the panel is enabled.
 * Its later steps overrule the earlier ones: first the fee, then a saved game, then a challenge
 * that is won or lost. A price that can't be paid fades the label but leaves the button pressable;
 * Lock is what closes it.
 */
#include "live/challenges/ChallengesProgressItemController.h"

#include "app/LoadManager.h"
#include "live/challenges/ChallengeSteps.h"
#include "live/challenges/ChallengesTavernProgressUIController.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"

DESCRIBE(ChallengesTavernProgressUIController)
DESCRIBE(ChallengesProgressItemController)

namespace {

// A fee of 0 leaves the bare term. A fee of 50 adds a space and brackets that hold the currency
// icon and 50, both in the gold colour.
std::string WithFee(const char* term, int fee) {
  if (fee == 0) return Localization::Get(term);
  return Localization::Get(term) +
         Format(" (<color={0}>{1}{2}</color>)",
                {TextUtility::GetColorByTag("#ColorGold"),
                 TextUtility::GetIconForText(TextUtility::TextIcon::currency), std::to_string(fee)});
}

}  // namespace

void ChallengesProgressItemController::OnEnabled() {
  // Both events are joined under this object, so that OnDisabled can leave them by the same key.
  OnChallengeStatusUpdated.Join(this, [this] { HandleOnChallengeStatusUpdated(); });
  RecordEvents::OnGoldChanged.Join(this, [this] {
    // A locked button keeps the faint text that Lock gave it. Without this test a change of gold
    // could set it back to full strength, since Fee may be 0 by then.
    if (challengeData && playButton->IsInteractable()) FadeUnlessPayable();
  });
}
void ChallengesProgressItemController::OnDisabled() {
  OnChallengeStatusUpdated.Leave(this);
  RecordEvents::OnGoldChanged.Leave(this);
}
void ChallengesProgressItemController::HandleOnChallengeStatusUpdated() {
  if (challengeData) Setup(challengeData);
}

void ChallengesProgressItemController::Setup(Held<ChallengeData> challenge) {
  challengeData = std::move(challenge);
  // Setup runs again at each change of status, so the old handler goes before the new one comes,
  // and one press calls Play once.
  playButton->onClick.Leave(this);
  playButton->onClick.Join(this, [this] { Play(); });
  headlineText->SetText(Localization::Get("challenges.progress") + " (" +
                        std::to_string(challengeData->Won()) + "/5)");
  ShowReward();
  ShowGames();

  // CheckSaveGame switches the icon on but never off, so it has to be hidden before that call.
  savedGameIcon->SetActive(false);
  if (!challengeData->startFeePayed) {
    currentButtonState = ButtonState::play;
    playButtonText->SetText(WithFee("button.start", BallancingData::challengeStartFee));
  } else if (challengeData->IsGameLost()) {
    UpdateButtonState(ButtonState::restartGame);
  }
  FadeUnlessPayable();
  // This comes after the fading on purpose: a saved run goes on without a fee, so its label
  // returns to full strength however little gold there is.
  CheckSaveGame(GetGameMode());
  if (challengeData->IsWon()) {
    UpdateButtonState(ButtonState::completeChallenge);
    if (challengeData->challengeRewardClaimed) Lock("challenge.rewardclaimed");
  }
  if (challengeData->IsLost()) {
    UpdateButtonState(ButtonState::play);
    Lock("challenges.failed");
  }
  Start(this, CoLockWhenTooLate());
}

// The condition is read anew while it waits, so a fee that is paid in time brings Fee to 0 and
// keeps the button open.
Co ChallengesProgressItemController::CoLockWhenTooLate() {
  co_await Until([this] { return IsTooLate(); });
  Lock("daily.ended");
}

// Until the start fee is paid, that is the price. Afterwards only a lost game costs something, and
// that too is 0 once its new try is paid.
int ChallengesProgressItemController::Fee() const {
  if (!challengeData->startFeePayed) return BallancingData::challengeStartFee;
  return challengeData->IsGameLost() ? NewTryFee() : 0;
}

void ChallengesProgressItemController::FadeUnlessPayable() {
  // With a fee of 50, a fill of 49 gives 0.2 and a fill of 50 gives 1.
  playButtonText->SetAlpha(Player().unlocks->pouchState->currentFill < Fee() ? 0.2f : 1);
}

// What is paid already can be played to its end.
bool ChallengesProgressItemController::IsTooLate() const {
  // A lost challenge has its own text from Setup, which the one for the ended day mustn't replace.
  // The icon stands for a saved run here, so CheckSaveGame has to run before this is asked.
  return !challengeData->IsLost() && Fee() > 0 && !savedGameIcon->IsActive() &&
         ChallengesManager::IsOver(*challengeData);
}

void ChallengesProgressItemController::ShowReward() {
  const List<Held<CardData>> chests = ChallengesManager::ChestsOf(*challengeData);
  rewardText->SetText(Localization::Get("challenges.reward") +
                      "<br><sprite=\"card_icon_template\" index=10 tint=1>" + std::to_string(chests.Count()));
  const Ref<Card> cards[] = {rewardCard0, rewardCard1, rewardCard2};
  // With two chests the third card is hidden and chests[2] isn't read. More than three chests
  // would show in the number alone.
  for (int i = 0; i < int(std::size(cards)); ++i) {
    cards[i]->object->SetActive(i < chests.Count());
    if (i < chests.Count()) cards[i]->Setup(chests[i], false);
  }
}

void ChallengesProgressItemController::ShowGames() {
  const Color won{0.72f, 0.88f, 0.54f, 1}, lost{0.94f, 0.5f, 0.38f, 1};
  const int games = challengeData->Games();
  for (int i = 0; i < tavernProgressUIs.Count(); ++i) {
    const auto& tavern = *tavernProgressUIs[i];
    const bool isReached = i < games;
    // isReached is tested first, so the progress data isn't read past the number of games.
    const bool isWon = isReached && challengeData->challengeProgressData[i]->isCompleted,
               isLost = isReached && challengeData->challengeProgressData[i]->isFailed;
    // The last game reached is the open one while it is neither won nor lost. With games at 3 that
    // is index 2, which shows both icons in the colour of what lies ahead.
    const bool isNext = i + 1 == games && !isWon && !isLost;
    tavern.tavernIcon->SetColor(isReached ? ChallengeSteps::reached : ChallengeSteps::ahead);
    tavern.checkMarkIcon->object->SetActive(isWon || isNext);
    tavern.failIcon->object->SetActive(isLost || isNext);
    tavern.checkMarkIcon->SetColor(isNext ? ChallengeSteps::ahead : won);
    tavern.failIcon->SetColor(isNext ? ChallengeSteps::ahead : lost);
  }
  ChallengeSteps::SetLength(progressMaskImage, games);
}

void ChallengesProgressItemController::Lock(const std::string& term) {
  playButton->SetInteractable(false);
  playButtonText->SetAlpha(0.2f);
  for (const Ref<Card>& card : {rewardCard0, rewardCard1, rewardCard2}) card->object->SetActive(false);
  rewardText->SetText(Localization::Get(term));
  // The cards are hidden by now, so the text moves to the middle and widens to 500, with its
  // height kept.
  rewardText->object->SetLocalX(0);
  rewardText->object->SetSize({500, rewardText->object->Size().y});
}

// Sets the state and its label but not the alpha, so a fading from FadeUnlessPayable stays as it
// was.
void ChallengesProgressItemController::UpdateButtonState(ButtonState state) {
  currentButtonState = state;
  switch (state) {
    case ButtonState::play:
      return playButtonText->SetText(Localization::Get("button.play"));
    case ButtonState::nextGame:
      return playButtonText->SetText(Localization::Get("button.continue"));
    case ButtonState::restartGame:
      return playButtonText->SetText(WithFee("button.restart", NewTryFee()));
    case ButtonState::completeChallenge:
      return playButtonText->SetText(Localization::Get("button.claim"));
  }
}

int ChallengesProgressItemController::NewTryFee() const {
  return challengeData->isNewTryPaid ? 0 : BallancingData::challengeRestartFee;
}

Held<GameMode> ChallengesProgressItemController::GetGameMode() const {
  return ChallengesManager::ModeOf(*challengeData);
}

bool ChallengesProgressItemController::HasSavedRun(const Held<GameMode>& gameMode) const {
  // A save that exists but isn't compatible counts as none, and the button then keeps its offer
  // and price.
  return Player().HasSaveGameForMode(gameMode) && Player().IsSaveGameCompatible(gameMode);
}

void ChallengesProgressItemController::CheckSaveGame(Held<GameMode> gameMode) {
  if (!HasSavedRun(gameMode)) return;
  savedGameIcon->SetActive(true);
  currentButtonState = ButtonState::play;
  playButtonText->SetText(Localization::Get("button.continue"));
  playButtonText->SetAlpha(1);
}

// ---------------------------------------------------------------- the reward

void ChallengesProgressItemController::CompleteChallenge() {
  // The button closes before the routine starts, so a second press can't start it twice.
  playButton->SetInteractable(false);
  if (!challengeData->challengeRewardClaimed) Start(this, CoRewardAnimation());
}

// The chests and the mark that they were given go into one save.
Co ChallengesProgressItemController::CoRewardAnimation() {
  ChallengesManager::GiveChests(*challengeData);
  Player().Save();
  // While the panel is enabled this runs Setup again, which locks the button once the reward
  // counts as claimed.
  OnChallengeStatusUpdated.Raise();
  // The wait below would end at once if no chest were on show yet, so these two seconds come
  // first.
  co_await Seconds(2);
  co_await Until([] { return !ChestManager::IsShowingChests(); });
  // Below a game's result this leads back to the main scene; in the challenge's menu the panel
  // just stays.
  if (LoadManager::Instance->GetCurrentScene() == "GameScene")
    LoadManager::Instance->LoadScene("MainScene", 350);
}
