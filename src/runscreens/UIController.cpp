/*
 * Writes the run's numbers around the board, swaps the tavern background, seats the dealer and
 * opens menus such as the results. `UpdateUI` reads the game, the board and the player's unlocks
 * afresh on every call and keeps no copy, so the texts are only as current as the last call. The
 * tavern setup and the shop box run as coroutines because they take time. Opening a result menu
 * clears `canPlay`, the flag that `Restart` checks.
 */
#include "runscreens/UIController.h"

#include "app/TextUtility.h"
#include "board/BoardController.h"
#include "board/Card.h"
#include "platform/App.h"
#include "platform/Image.h"
#include "platform/Log.h"
#include "platform/MovieClip.h"
#include "platform/Text.h"
#include "playerdata/PersistentDataManager.h"
#include "run/CardUI.h"
#include "run/GameController.h"
#include "run/RunAccess.h"
#include "runscreens/DealerAnimationController.h"
#include "runscreens/DelveResultMenuController.h"
#include "runscreens/ResultMenuController.h"
#include "runscreens/SaveCurrencyMenuController.h"
#include "runscreens/TextIcons.h"
#include "tutorial/TutorialManager.h"

DESCRIBE(UIController, deckText, levelText, goldRequiredText, deckBg, levelBg, levelIcon, goldRequiredBg,
         topRightUI, ascension4Icon, tavernBgAnchor, dealerAnchor, floaterAnchor, cardRemoveAnchor,
         ShopBoxClip, SaveCurrencyMenuPrefab, ResultMenuPrefab, DelveResultMenuPrefab, RoundResultMenuPrefab,
         CardDraftMenuPrefab, ItemDraftMenuPrefab, GazeMenuPrefab, DeathWarningMenuPrefab)

namespace {

using enum GameMode::Mode;

// An empty reference is skipped, so a scene may leave a part out.
template <class T>
void Show(const Ref<T>& part, bool isShown = true) {
  if (part) part->object->SetActive(isShown);
}

void SetText(const Ref<Text>& text, const std::string& value) {
  if (text) text->SetText(value);
}

template <class Menu>
void ShowResult(const Template& prefab, bool isWin) {
  // Cleared before the menu exists; from then on `Restart` does nothing until `canPlay` is set
  // again elsewhere.
  Game().canPlay = false;
  Create<Menu>(prefab)->Display(isWin);
}

}  // namespace

// ---------------------------------------------------------------- numbers

void UIController::UpdateUI() {
  UpdateHeroTexts();
  UpdateLevel();
  UpdateDeckText();
}

void UIController::UpdateHeroTexts() {
  const Ref<Card> hero = Board().heroCard;
  // Both texts sit on the hero card, so without one there is nothing to write to.
  if (!hero) return;
  const Held<EconomyData::PouchState> pouch = PlayerUnlocks().pouchState;
  // Two lines in one text: the run's gold, then the pouch as fill and maximum. With 7 gold and a
  // pouch of 12 out of 50 they read 7 and 12/50.
  const std::string gold =
      TextUtility::GetIconForText(TextUtility::TextIcon::gold) + std::to_string(Game().gold) + "<br>" +
      TextUtility::GetIconForText(TextUtility::TextIcon::currency) + std::to_string(pouch->currentFill) +
      "/" + std::to_string(EconomyData::GetPouchMax(pouch));
  // During this animation the gold text keeps its last value, while the card actions below still
  // update. A call to `UpdateUI` after the animation brings the gold up to date.
  if (!Game().dadorAnimationPlaying) SetText(hero->cardUI->goldText, gold);
  SetText(hero->cardUI->iconText, TintedIcon(29) + std::to_string(Board().currentCardActions));
}

void UIController::UpdateLevel() {
  // Text, icon and level are cleared first, so a mode that matches neither branch below shows none
  // of them.
  SetText(goldRequiredText, "");
  Show(levelIcon, false);
  Show(levelText, false);
  const GameMode::Mode mode = CurrentMode();
  // The deck index counts from 0, so index 2 shows as "3/5".
  if (mode == advanced || mode == expert || mode == ascension)
    ShowLevel(std::to_string(Board().currentDeckIndex + 1) + "/5");
  if (mode == classicDelve || mode == standardDelve) {
    const Held<DeleveHighscore> record =
        PersistentDataManager::Instance->highscores->GetDelveHighscoreForMode(
            mode, CurrentGame().heroData->heroName);
    // A hero without a record in this mode gets an empty text, but the icon and its background
    // still appear.
    ShowLevel(record ? std::to_string(record->current) : "");
    ShowGoldRequired(Game().delveGoldRequirement);
  }
}

void UIController::ShowLevel(const std::string& text) {
  Show(levelIcon);
  Show(levelText);
  Show(levelBg);
  SetText(levelText, text);
}

void UIController::ShowGoldRequired(int gold) {
  SetText(goldRequiredText, TintedIcon(28) + std::to_string(gold));
  Show(goldRequiredBg);
}

void UIController::UpdateDeckText() {
  const BoardController& board = Board();
  int monsters = board.deck.CountOf(
      [](const Held<CardData>& card) { return card->cardClass == CardData::CardClass::monster; });
  // Spells raise the total but not the monster count.
  int total = board.deck.Count() + board.spellDeck.Count();
  static const List<GameMode::Mode> withBosses{standard, standardDraft, standardConstructed,
                                               advanced, expert,        ascension};
  // Bosses lie in a deck of their own and count as cards and as monsters. With 20 cards of which 8
  // are monsters, 5 spells and 2 bosses, the text shows 27 (10); in the tutorial it shows 25 (8).
  if (!IsTutorial() && withBosses.Contains(CurrentMode())) {
    total += board.bossDeck.Count();
    monsters += board.bossDeck.Count();
  }
  SetText(deckText,
          PlainIcon(15) + std::to_string(total) + " (" + PlainIcon(7) + std::to_string(monsters) + ")");
  Show(deckBg);
}

// ---------------------------------------------------------------- the tavern

Co UIController::CoSetupTavernBg() {
  SetTavernBgType(CurrentGame().tavernIndex);
  co_await Seconds(1);
}

void UIController::SetTavernBgType(int type) {
  const std::string room = "Taverns/Tavern" + std::to_string(type);
  // The old room goes first, so two never stand on the anchor. If the new type has no template,
  // the anchor stays empty, yet the table below still gets its sprite.
  Destroy(tavernBgInstance);
  if (tavernBgAnchor && Template::Exists(room)) tavernBgInstance = Create(room, tavernBgAnchor);
  const Ref<SceneObject> table = FindByTag("table");
  if (table && table->Get<Image>())
    table->Get<Image>()->SetSprite(Sprite::Load("Taverns/tavernTable" + std::to_string(type)));
}

void UIController::SetupDealerAnimation() {
  // The dealer is created on the first call only; later calls return him to idle. The flag is set
  // before the anchor and template are checked, so a first call that finds either missing isn't
  // repeated.
  if (dealerSetupDone) {
    Game().dealerAnimationController->PlayAnimation(DealerAnimationController::DealerAnimationType::idle);
    return;
  }
  dealerSetupDone = true;
  dealerAnimationName = "HoerniAnimationNew";
  if (dealerAnchor && Template::Exists("Dealer/" + dealerAnimationName))
    Create("Dealer/" + dealerAnimationName, dealerAnchor);
}

Co UIController::CoPlayShopBoxEat(CardData::CardClass) {
  // Stays true for the two seconds of the clip, even when there is no clip to play.
  shopIsEating = true;
  if (ShopBoxClip) ShopBoxClip->GoToAndStop("eat");
  co_await Seconds(2);
  if (ShopBoxClip) ShopBoxClip->GoToAndStop("idle");
  shopIsEating = false;
}

// ---------------------------------------------------------------- menus

void UIController::Restart() {
  // The coroutine is started on the game controller, not on this component.
  if (Game().canPlay) Start(GameController::Instance, Game().CoRestart());
}

Ref<SaveCurrencyMenuController> UIController::DisplaySaveCurrencyMenu() {
  const Ref<SaveCurrencyMenuController> menu = Create<SaveCurrencyMenuController>(SaveCurrencyMenuPrefab);
  menu->Display();
  return menu;
}

void UIController::DisplayResultMenu(bool isWin) {
  ShowResult<ResultMenuController>(ResultMenuPrefab, isWin);
}
void UIController::DisplayDelveResultMenu(bool isWin) {
  ShowResult<DelveResultMenuController>(DelveResultMenuPrefab, isWin);
}
void UIController::DisplayChallengeResultMenu(bool isWin) { DisplayResultMenu(isWin); }
