/*
 * Answers questions about the cards in play and in the deck, switches drag areas and fetches coins
 * and teeth from the pool. The counts and sticker lists are built anew on each call from what
 * Spells(), the deck and the dragged card hold at that moment, so nothing here has to be kept up
 * to date. AnyActiveSticker rests on GetAllCardsWithActiveStickers, and both spawn methods share
 * Spawn.
 */
#include "platform/base/Chance.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Text.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/ShopController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerController.h"

DESCRIBE(BoardController)

Event<> BoardController::OnCardActionPerformed;

int BoardController::GetNextCardID() { return ++cardID; }

void BoardController::UpdateDraggableCards() {
  for (const Ref<LaneController>& lane : lanes) lane->ToggleDraggableCards(true);
}

// The last slot of the type wins, and the result is null when there is none. CoDealHeroCard uses
// the hero slot without a check, so that one has to exist.
Ref<PlayerCardSlot> BoardController::GetPlayerCardSlot(SlotType type) const {
  Ref<PlayerCardSlot> found;
  for (const Ref<PlayerCardSlot>& slot : playerCardSlots)
    if (slot->playerCardSlotType == type) found = slot;
  return found;
}

void BoardController::ToggleLaneDragAreas(bool isActive) {
  for (const Ref<LaneController>& lane : lanes) lane->laneDragArea->SetActive(isActive);
}

void BoardController::TogglePlayerSlotAreas(bool isActive) {
  for (const Ref<PlayerCardSlot>& slot : playerCardSlots) slot->ToggleDragArea(isActive);
}

// Counts in deck alone; spells, bosses and chests waiting in their own decks are left out.
int BoardController::CountCardsInDeck(const List<CardClass>& type) const {
  return deck.CountOf([&](const Held<CardData>& card) { return type.Contains(card->cardClass); });
}

int BoardController::GetAllCardsOfTypeOnBoard(const List<CardClass>& types) const {
  // Generic because it is used on cards in the lanes and on the bare data of cards still to be
  // dealt. Cards in the player's slots are not counted.
  const auto isOfType = [&](const auto& card) { return types.Contains(card->cardClass); };
  return Spells().GetAllLaneCards().CountOf(isOfType) +
         cardDataForCardsThatAreGoingToBeDealed.CountOf(isOfType);
}

void BoardController::InsertIntoDeck(Held<CardData> card) {
  // An empty deck takes the card at index 0 without asking for a random place. The place comes
  // from Chance, not from the run's seeded random.
  deck.Insert(deck.IsEmpty() ? 0 : Chance::Range(0, deck.Count()), std::move(card));
}

// ---------------------------------------------------------------- stickers in play

List<Ref<Card>> BoardController::GetAllCardsWithActiveStickers() const {
  const auto hasStickers = [](const Ref<Card>& card) { return card && !card->stickers.IsEmpty(); };
  List<Ref<Card>> cards = Spells().GetAllTopCards().Where(hasStickers);
  cards.AddAll(Spells().GetAllPlayerSlotCards().Where(hasStickers));
  // The dragged card may be null, which hasStickers turns down before anything else is read. It
  // may also still be listed in a lane or slot, and the Contains test keeps it from appearing
  // twice.
  if (const Ref<Card> dragged = Game().currentlyDraggedCard; hasStickers(dragged) && !cards.Contains(dragged))
    cards.Add(dragged);
  return cards;
}

// Unlike the active list, this one includes cards lying beneath others in a lane, and it does not
// add the dragged card.
List<Ref<Card>> BoardController::GetAllCardsWithStickers() const {
  List<Ref<Card>> cards = Spells().GetAllLaneCards();
  cards.AddAll(Spells().GetAllPlayerSlotCards());
  return cards.Where([](const Ref<Card>& card) { return !card->stickers.IsEmpty(); });
}

bool BoardController::AnyActiveSticker(StickerName name) const {
  return GetAllCardsWithActiveStickers().Any([&](const Ref<Card>& card) { return card->HasSticker(name); });
}

// ---------------------------------------------------------------- coins and teeth

namespace {
List<Ref<SceneObject>> Spawn(const char* kind, Vector3 position, int amount) {
  List<Ref<SceneObject>> spawned;
  for (int i = 0; i < amount; ++i) {
    const Ref<SceneObject> one = Pool::Named("Game").Take(kind, Game().playerUIAnchor);
    one->SetPosition(position);
    // Sets the scale outright, so a size left over from an earlier use does not matter. An amount
    // of zero or less gives an empty list.
    one->SetLocalScale(1);
    spawned.Add(one);
  }
  return spawned;
}
}  // namespace

List<Ref<SceneObject>> BoardController::SpawnCoinsAtPosition(Vector3 tragetPosition, int coinsAmount) {
  return Spawn("Coin", tragetPosition, coinsAmount);
}

List<Ref<SceneObject>> BoardController::SpawnToothAtPosition(Vector3 tragetPosition, int amount) {
  const List<Ref<SceneObject>> teeth = Spawn("Tooth", tragetPosition, amount);
  // Has to follow Spawn, which sets the scale to 1.
  for (const Ref<SceneObject>& tooth : teeth) tooth->SetLocalScale(Chance::Range(0.4f, 0.7f));
  return teeth;
}
