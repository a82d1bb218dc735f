/*
 * Shows one loadout as a row with its spells, items and buttons, and lets the player edit, clear
 * or play it. Setup joins the buttons and fits the layout to the hero, then Take draws the deck;
 * later changes also go through Take, whether from clearing or from OnDeckUpdated. The stored
 * decks belong to Loadouts and are reached by deckIndex, so the row reads its deck again after a
 * change. UpdateButtons allows play when the counts from Shares are met.
 */
#include "runsetup/loadouts/ConstructedLoadoutHeroItemController.h"

#include "collection/SpellViews.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/DifficultyMenuController.h"
#include "runsetup/RunSetUp.h"
#include "runsetup/loadouts/CardConstructedMenuController.h"
#include "runsetup/loadouts/ConstructedLoadoutMenuController.h"
#include "runsetup/loadouts/Loadouts.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/HeroViews.h"
#include "table/items/InventoryItem.h"

DESCRIBE(ConstructedLoadoutHeroItemController)

void ConstructedLoadoutHeroItemController::Setup(Held<ConstructedDeck> deck, int index) {
  constructedDeckData = std::move(deck);
  deckIndex = index;
  playButton->onClick.Join(this, [this] { Play(); });
  for (const Ref<Button>& button : {editButton, Get<Button>()})  // and the whole row, with its empty places
    button->onClick.Join(this, [this] { Select(); });
  clearButton->onClick.Join(this, [this] { ClearLoadOut(); });
  // The event carries the index of the changed deck, and the handler ignores those of other rows.
  OnDeckUpdated.Join(this, [this](int updated) { HandleOnDeckUpdated(updated); });

  heroNameText->SetText(NameOfHero(constructedDeckData->heroName));
  if (IsOfTheKnight()) {  // he has no card of his own and no items
    heroUI->SetActive(false);
    itemUI->SetActive(false);
    buttonUI->SetLocalY(buttonUI->LocalPosition().y + 150);
    object->SetSize({object->Size().x, 450});
    contentAnchor->SetLocalY(contentAnchor->LocalPosition().y - 80);
  } else {
    ShowHero(heroCard, GameDataManager::Instance->GetHeroDataFromHeroName(constructedDeckData->heroName));
  }
  Take(constructedDeckData);
}

// Cards and buttons are updated together, because the missing counts and the play button depend on
// the same deck.
void ConstructedLoadoutHeroItemController::Take(Held<ConstructedDeck> deck) {
  constructedDeckData = std::move(deck);
  UpdateCardsAndItems(constructedDeckData);
  UpdateButtons();
}

void ConstructedLoadoutHeroItemController::UpdateCardsAndItems(Held<ConstructedDeck> deck) {
  const GameDataManager& data = *GameDataManager::Instance;
  List<CardAbility::CardName> spells;
  List<InventoryItemData::InventoryItemName> items;
  // The hero's own spell and item aren't in the deck's lists, so they are put in front. For the
  // Knight the items part is hidden, and the lock icons are left alone.
  if (!IsOfTheKnight()) {
    const Held<HeroData> hero = data.GetHeroDataFromHeroName(deck->heroName);
    spells.Add(hero->heroCardName);
    items.Add(hero->heroItemName);
    // The hero's item fills the first place, which has no lock, so icon i belongs to place i + 1.
    // With 3 open places, icons 0 and 1 are hidden and those from 2 on are shown.
    for (int i = 0; i < lockIcons.Count(); ++i)
      lockIcons[i]->SetActive(i >= Loadouts::OpenItemSlots(deck->heroName) - 1);
  }
  spells.AddAll(deck->cardNames);
  items.AddAll(deck->itemNames);

  for (int i = 0; i < heroSpellCards.Count(); ++i) {
    const Ref<Card> card = heroSpellCards[i];
    // Views beyond the end of the list are hidden, not removed, because the same row is filled
    // again after each change. With 3 spells, views 0 to 2 show and the rest disappear.
    card->object->SetActive(i < spells.Count());
    if (i >= spells.Count()) continue;
    ShowSpell(card, spells[i]);
    card->cardUI->valueText->object->SetActive(false);
    card->cardUI->cardNameText->object->SetActive(false);
  }
  for (int i = 0; i < heroItems.Count(); ++i) {
    heroItems[i]->object->SetActive(i < items.Count());
    if (i < items.Count()) heroItems[i]->Setup(data.GetInventoryItemDataFromName(items[i]));
  }
}

// Of spells and of items, with what the hero brings himself.
List<ConstructedLoadoutHeroItemController::Share> ConstructedLoadoutHeroItemController::Shares() const {
  const ConstructedDeck& deck = *constructedDeckData;
  // The deck counts leave out what the hero brings, so one is added to each for heroes other than
  // the Knight. Four chosen spells thus make 5 of 5.
  const int spells = deck.cardNames.Count(), items = deck.itemNames.Count();
  if (IsOfTheKnight()) return {{"libraryheadline.spell", spells, 5}};
  return {{"libraryheadline.spell", spells + 1, 5},
          {"libraryheadline.item", items + 1, Loadouts::OpenItemSlots(deck.heroName)}};
}

// What is missing stands above the grey button, which gives no reason.
void ConstructedLoadoutHeroItemController::UpdateButtons() {
  std::string missing;
  // A share that differs from what is needed is listed, also when it is too high. With 3 chosen
  // spells and 1 chosen item for 3 open places, the lines end in 4/5 and 2/3, and play stays off.
  for (const auto& [name, chosen, needed] : Shares())
    if (chosen != needed)
      missing += (missing.empty() ? "" : "<br>") + Localization::Get(name) + " " + std::to_string(chosen) +
                 "/" + std::to_string(needed);
  missingText->SetText(missing);
  playButton->SetInteractable(missing.empty());
  playButtonText->SetAlpha(missing.empty() ? 1 : 0.3f);
}

void ConstructedLoadoutHeroItemController::Play() {
  // Packed first, as the run may load directly after. The other modes go on to the choice of
  // difficulty, with the mode taken from the player's current game.
  Loadouts::Pack(deckIndex);
  if (constructedDeckData->mode == GameMode::Mode::classicConstructed) return RunSetUp::LoadRun();
  CreateAfter<DifficultyMenuController>(LoadoutMenuController, DifficultyMenuPrefab)
      ->Display(Player().gameState->gameMode);
}

void ConstructedLoadoutHeroItemController::Select() {
  CreateAfter<CardConstructedMenuController>(LoadoutMenuController, CardConstructedMenuPrefab)
      ->Display(deckIndex);
}

void ConstructedLoadoutHeroItemController::ClearLoadOut() {
  Loadouts::Clear(deckIndex);
  // The deck is fetched again, so the row shows what is stored after clearing.
  Take(Loadouts::OfCurrentGame(deckIndex));
}

void ConstructedLoadoutHeroItemController::HandleOnDeckUpdated(int updated) {
  if (updated == deckIndex) Take(Loadouts::OfCurrentGame(deckIndex));
}
