/*
 * Edits the spells of one loadout, keeping the slots, the list of spells on offer and the stored
 * deck in step. Display fills the slots from the stored deck; after that, taps in the list or on a
 * slot arrive at AddSpellCard and RemoveSpellCard, which change the selection, the views and then
 * the deck. The deck is rewritten from alreadySelectedSpellCards, which is the state the rest
 * follows. Play needs exactly five spells and leads to the table for the classic mode, otherwise
 * to the items.
 */
#include "runsetup/loadouts/CardConstructedMenuController.h"

#include "app/FMODAudioManager.h"
#include "collection/SpellViews.h"
#include "gamedata/SortRecords.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "runsetup/RunSetUp.h"
#include "runsetup/loadouts/CardConstructedMenuItemController.h"
#include "runsetup/loadouts/ConstructedCardListItemController.h"
#include "runsetup/loadouts/ItemConstructedMenuController.h"
#include "runsetup/loadouts/Loadouts.h"
#include "table/cards/TextUtility.h"
#include "table/run/RunAccess.h"

DESCRIBE(CardConstructedMenuController)

static constexpr int spellsOfADeck = 5;

void CardConstructedMenuController::Display(int index) {
  Begin(index);
  const GameDataManager& data = *GameDataManager::Instance;
  allSpellCards = SortedByName(data.GetAllUnlockedNonClassCardAbilities(true), &CardAbility::cardName);
  for (const Ref<CardConstructedMenuItemController>& slot : cardItems) slot->Setup(this);
  // The hero's own spell goes in directly, without sound or saving, and takes one of the five
  // places, which leaves four to choose. It must come before the stored spells to be first.
  if (CurrentMode() == GameMode::Mode::standardConstructed) {
    const Held<CardAbility> own = data.GetCardAbilityWithName(CurrentHero().heroCardName);
    cardItems.First()->Take(own);
    alreadySelectedSpellCards.Add(own);
  }
  for (const Held<CardAbility>& spell : allSpellCards) {
    const Ref<ConstructedCardListItemController> entry =
        Create<ConstructedCardListItemController>(ConstructedCardListItemPrefab, scrollUI->content);
    entry->Setup(this, spell);
    constructedCardListItems.Add(entry);
  }
  UpdatePlayButton();
  // Goes through a copy of the names, after the list entries exist, since AddSpellCard hides the
  // chosen ones in that list. Saving is off: the first spell would otherwise empty the stored deck
  // and write back itself alone. Names without a spell are skipped.
  for (const CardAbility::CardName name :
       List<CardAbility::CardName>(Loadouts::OfCurrentGame(deckIndex)->cardNames))
    if (const Held<CardAbility> spell = data.GetCardAbilityWithName(name)) AddSpellCard(spell, false);
  Open("CardConstructedMenu");
}

void CardConstructedMenuController::AddSpellCard(Held<CardAbility> spell, bool shouldsave) {
  // Besides keeping the limit, this guards the search below, whose result is used unchecked. There
  // must be at least five slots for that to hold.
  if (alreadySelectedSpellCards.Count() >= spellsOfADeck) return;
  const Ref<CardConstructedMenuItemController> slot =
      cardItems.Find([](const Ref<CardConstructedMenuItemController>& one) { return !one->cardAbility; });
  slot->Take(spell);
  slot->Bounce();
  alreadySelectedSpellCards.Add(spell);
  ShowInList(*spell, false);
  UpdateSpellDesc(spell);
  UpdatePlayButton();
  PlaySound(FMODAudioManager::FMODSoundEvent::CardSelect);
  if (shouldsave) UpdateConstructedDeck();
}

void CardConstructedMenuController::RemoveSpellCard(Held<CardAbility> spell) {
  // Empty slots hold no spell, hence the first test. Spells are compared by name, so two handles
  // to the same spell count as equal.
  const auto isIt = [&](const Held<CardAbility>& one) { return one && one->cardName == spell->cardName; };
  if (const Ref<CardConstructedMenuItemController> slot = cardItems.Find(
          [&](const Ref<CardConstructedMenuItemController>& one) { return isIt(one->cardAbility); }))
    slot->Take(nullptr);
  // The selection closes up while the other slots stay as they are, so the order on screen can
  // differ from the stored order until the menu is opened again.
  alreadySelectedSpellCards.RemoveAll(isIt);
  ShowInList(*spell, true);
  UpdateSpellDesc(spell);
  UpdatePlayButton();
  PlaySound(FMODAudioManager::FMODSoundEvent::CardSelect);
  UpdateConstructedDeck();
}

bool CardConstructedMenuController::IsSelected(const Held<CardAbility>& spell) const {
  return alreadySelectedSpellCards.Any(
      [&](const Held<CardAbility>& one) { return one->cardName == spell->cardName; });
}

void CardConstructedMenuController::ShowInList(const CardAbility& spell, bool isShown) {
  for (const Ref<ConstructedCardListItemController>& entry : constructedCardListItems)
    if (entry->cardAbility->cardName == spell.cardName) entry->ShowCard(isShown);
}

void CardConstructedMenuController::UpdateConstructedDeck() {
  const Held<ConstructedDeck> deck = Loadouts::OfCurrentGame(deckIndex);
  deck->cardNames.Clear();
  // The hero's own spell is not stored, as Display adds it anew. A full standardConstructed deck
  // therefore holds four names here, a full classicConstructed one five.
  for (const Held<CardAbility>& spell : alreadySelectedSpellCards)
    if (!GameDataManager::Instance->IsHeroCard(spell)) deck->cardNames.Add(spell->cardName);
  SaveAndTell();
}

void CardConstructedMenuController::UpdateSpellDesc(const Held<CardAbility>& spell) {
  cardDescText->SetText(WithTitle(TextUtility::GetCardAbilityDesc(spell), true));
}

void CardConstructedMenuController::UpdatePlayButton() {
  // For heroes other than the Knight the items come next, so the button speaks of going on.
  if (CurrentHero().heroName != HeroData::HeroName::Knight)
    playButtonText->SetText(Localization::Get("button.continue"));
  LetPlay(alreadySelectedSpellCards.Count() == spellsOfADeck);
}

void CardConstructedMenuController::Play() {
  if (alreadySelectedSpellCards.Count() != spellsOfADeck) return;
  // Done before either way on, so that the run or the item menu finds the loadout packed.
  Loadouts::Pack(deckIndex);
  if (CurrentMode() == GameMode::Mode::classicConstructed) return RunSetUp::LoadRun();
  CreateAfter<ItemConstructedMenuController>(this, ItemConstructedMenuPrefab)->Display(deckIndex);
}
