#pragma once
#include <string>

#include "board/CardData.h"
#include "platform/Component.h"
#include "platform/Fields.h"
#include "platform/Template.h"

class Image;
class MovieClip;
class SaveCurrencyMenuController;
class Text;

// The run's heads-up display, and the holder of the in-run menus' templates. For now it shows the numbers and
// a plain end of the run.
class UIController : public Component {
 public:
  Ref<Text> deckText, levelText, goldRequiredText;
  Ref<Image> deckBg, levelBg, levelIcon, goldRequiredBg;
  Ref<SceneObject> tavernBgAnchor, dealerAnchor, floaterAnchor, cardRemoveAnchor;
  Ref<MovieClip> ShopBoxClip;
  Template RoundResultMenuPrefab, CardDraftMenuPrefab, ItemDraftMenuPrefab, GazeMenuPrefab,
      DeathWarningMenuPrefab, ResultMenuPrefab;
  std::string dealerAnimationName;
  bool shopIsEating = false;

  void UpdateUI();
  void UpdateDeckText();
  Co CoSetupTavernBg();
  void SetupDealerAnimation();
  Co CoPlayShopBoxEat(CardData::CardClass soldCardClass);
  void Restart();
  Ref<SaveCurrencyMenuController> DisplaySaveCurrencyMenu();
  void DisplayResultMenu(bool isWin);
  void DisplayDelveResultMenu(bool isWin);
  void DisplayChallengeResultMenu(bool isWin);
  FIELDS(UIController)
};
