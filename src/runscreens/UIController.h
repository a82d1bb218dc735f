#pragma once
#include <string>

#include "board/CardData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Image;
class MovieClip;
class SaveCurrencyMenuController;
class Text;

// The run's heads-up display: the texts on the hero card and around the board, the tavern behind it and who
// deals. It also opens the in-run menus and holds their templates. Whoever changes gold, a deck or the card
// actions calls `UpdateUI`.
class UIController : public Component {
 public:
  Ref<Text> deckText, levelText, goldRequiredText;
  Ref<Image> deckBg, levelBg, levelIcon, goldRequiredBg;
  Ref<SceneObject> topRightUI, ascension4Icon;
  Ref<SceneObject> tavernBgAnchor, dealerAnchor, floaterAnchor, cardRemoveAnchor;
  Ref<MovieClip> ShopBoxClip;
  Template SaveCurrencyMenuPrefab{"SaveCurrencyMenu"}, ResultMenuPrefab{"ResultMenu"},
      DelveResultMenuPrefab{"DelveResultMenu"}, RoundResultMenuPrefab{"RoundResultMenu"},
      CardDraftMenuPrefab{"CardDraftMenu"}, ItemDraftMenuPrefab{"ItemDraftMenu"}, GazeMenuPrefab{"GazeMenu"},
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
  Co CoPlayShopBoxEat(CardData::CardClass soldCardClass);
  static Sprite LoadSpriteWithName(const std::string& name);  // of the taverns
  void Pause();
  void Restart();
  Ref<SaveCurrencyMenuController> DisplaySaveCurrencyMenu();
  void DisplayResultMenu(bool isWin);
  void DisplayDelveResultMenu(bool isWin);
  void DisplayChallengeResultMenu(bool isWin);
  FIELDS(UIController)

 protected:
  void OnStarted() override;

 private:
  void UpdateHeroTexts();
  void UpdateHeroTextsOfLesson();
  void UpdateLevel();
  void ShowLevel(const std::string& text);
  void ShowGoldRequired(int gold);
  void SeatDealer();
};
