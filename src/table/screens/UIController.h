#pragma once
#include <functional>
#include <string>

#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class BoostVevozoMenuController;
class Button;
class Image;
class MovieClip;
class SaveCurrencyMenuController;
class Text;

// The run's heads-up display: the texts on the hero card and around the board, the tavern behind it and who
// deals. It also opens the in-run menus and holds their templates. Whoever changes gold, a deck or the card
// actions calls `UpdateUI`.
class UIController : public Component {
 public:
  FIELDS(UIController)
  FIELD(Ref<Text>, deckText, levelText, goldRequiredText);
  FIELD(Ref<Image>, deckBg, levelBg, levelIcon, goldRequiredBg);
  FIELD(Ref<SceneObject>, topRightUI, ascension4Icon);
  FIELD(Ref<SceneObject>, tavernBgAnchor, dealerAnchor, floaterAnchor, cardRemoveAnchor);
  FIELD(Ref<MovieClip>, ShopBoxClip);
  FIELD(Ref<Button>, pauseButton, inventoryButton);
  // What the first lessons hide and bring in again one by one.
  FIELD(Ref<SceneObject>, shopBox, shopBoxButton, vevozo, playerInventory, playerLeftHandSlot,
        playerRightHandSlot, playerBackpackSlot);
  Template PauseMenuPrefab{"PauseMenu"}, InventoryMenuPrefab{"InventoryMenu"},
      TutorialMenuPrefab{"TutorialMenu"}, BoostVevozoMenuPrefab{"BoostVevozoMenu"},
      SaveCurrencyMenuPrefab{"SaveCurrencyMenu"}, ResultMenuPrefab{"ResultMenu"},
      DelveResultMenuPrefab{"DelveResultMenu"}, ChallengeResultMenuPrefab{"ChallengesResultMenu"},
      RoundResultMenuPrefab{"RoundResultMenu"}, CardDraftMenuPrefab{"CardDraftMenu"},
      ItemDraftMenuPrefab{"ItemDraftMenu"}, GazeMenuPrefab{"GazeMenu"},
      DeathWarningMenuPrefab{"DeathWarningMenu"};
  Ref<SceneObject> tavernBgInstance;
  std::string dealerAnimationName;
  bool dealerSetupDone = false;
  bool shopIsEating = false;

  void UpdateUI();
  void UpdateDeckText();
  Co CoSetupTavernBg();
  void SetTavernBgType(int type);
  void SetupDealerAnimation();
  void DebugDealerAnimation(const std::string& dealerName);  // another one takes the seat
  Co CoPlayShopBoxEat(CardData::CardClass soldCardClass);
  static Sprite LoadSpriteWithName(const std::string& name);  // of the taverns
  void Pause();                                               // these two only while the player may act
  void Restart();                                             // spare: the next deck of the same run
  void DisplayInventoryMenu();
  void DisplayTutorialMenu();
  Ref<SaveCurrencyMenuController> DisplaySaveCurrencyMenu();
  Ref<BoostVevozoMenuController> DisplayBoostVevozoMenu();

  // ---- the end of a run. It goes into the player's records at once; what comes back opens its menu, after
  // an advertisement if there is one.
  std::function<void()> BookResult(bool isWin);
  void DisplayResultMenu(bool isWin);  // these three do both
  void DisplayDelveResultMenu(bool isWin);
  void DisplayChallengeResultMenu(bool isWin);
  Co CoCheckForInterstitials(std::function<void(bool)> callback);

 protected:
  void OnStarted() override;

 private:
  void UpdateHeroTexts();
  void UpdateLevel();
  void ShowLevel(const std::string& text);
  void ShowGoldRequired(int gold);
  void SeatDealer(const std::string& name);
  int meals = 0;  // of the sell box so far: the last one shuts it
};
