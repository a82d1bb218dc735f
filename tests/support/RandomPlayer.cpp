/*
 * Plays whole runs by drawing moves at random, and gathers in `problem` whatever breaks a rule of
 * the board or of its display. PlayRun goes from deck to deck and calls PlayMove until the run is
 * over. PlayMove draws from AllMoves, asks IsAllowed, carries the move out through `hand` or
 * MakeByRules, and then lets Check look at the board. Text in `problem` is never cleared here, so
 * once there is some, PlayRun ends as Broken.
 */
#include "support/RandomPlayer.h"

#include <cmath>
#include <set>

#include "debug/ObedientPlayer.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Json.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Unlocks.h"
#include "support/ScreenReader.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerController.h"

// ---------------------------------------------------------------- the board as a text

std::string RandomPlayer::Name(const Ref<Card>& card) {
  // The marks at the end: "?" for a card that is face down, "~" for one that is consumed. No card
  // at all is "-", so an empty lane or slot can be named, too.
  if (!card) return "-";
  std::string name = NameOf(card->cardClass) + std::to_string(card->value);
  if (card->cardClass == CardClass::spell && card->cardData->cardAbility)
    name += "(" + NameOf(card->cardUI->currentCardVariant) + " " +
            NameOf(card->cardData->cardAbility->cardName) + ")";
  if (card->isBoss()) name += "(" + NameOf(card->cardData->cardBossType) + ")";
  for (const Held<StickerData>& sticker : card->cardData->stickerData)
    name += "+" + NameOf(sticker->stickerName);
  return name + (card->isHidden ? "?" : "") + (card->isConsumed ? "~" : "");
}

// PlayMove compares two of these texts to see whether a mere check has changed something. Decks
// enter only with their number of cards, so a change of order within one doesn't show, nor does
// anything in the chest deck.
std::string DescribeBoard() {
  std::string all;
  const auto add = [&](const Ref<Card>& card) {
    if (card)
      all += NameOf(card->cardClass) + std::to_string(card->value) + "/" + std::to_string(card->health) +
             (card->isHidden ? "?" : "") + (card->isConsumed ? "~" : "") + (card->isDead ? "!" : "") + " ";
  };
  for (const Ref<LaneController>& lane : Board().lanes) {
    for (const Ref<Card>& card : lane->currentLaneCards) add(card);
    all += "| ";
  }
  for (const Ref<PlayerCardSlot>& slot : Board().playerCardSlots) {
    add(slot->currentCard);
    all += ", ";
  }
  for (const auto* deck : {&Board().deck, &Board().spellDeck, &Board().bossDeck, &Board().obstacleDeck})
    all += std::to_string(deck->Count()) + " ";
  return all + "gold " + std::to_string(Game().gold) + " actions " +
         std::to_string(Board().currentCardActions);
}

// ---------------------------------------------------------------- the loadout

void RandomPlayer::TakeAnything() {
  List<ItemName> items = ValuesOf<ItemName>();
  items.Remove(ItemName::none);
  // What the run has already is taken out first, and TakeAt removes each item it draws, so none is
  // given twice. An item without data is dropped in the same way and another is drawn.
  for (const Held<InventoryItemData>& each : GameDataManager::Instance->itemDataBase)
    if (HasItem(each->inventoryItemName)) items.Remove(each->inventoryItemName);
  while (Items().inventoryItems.Count() < 5) {
    const ItemName item = items.TakeAt(random.Next(items.Count()));
    if (!GameDataManager::Instance->GetInventoryItemDataFromName(item)) continue;
    run.GiveItem(item);
    log += NameOf(item) + " ";
  }
  const auto& spells = GameDataManager::Instance->cardAbilityDataBase;
  auto& variants = PlayerUnlocks().unlockedSpellCardVariantData;
  // Emptied first, so that each spell has just one record, with the variant drawn here.
  variants.Clear();
  for (const Held<CardAbility>& spell : spells) {  // each shows one of its variants from now on
    variants.Add(New<UnlockedSpellCardVariantData>());
    variants.Last()->CardName = spell->cardName;
    variants.Last()->currentActiveVariant = CardUI::CardVariant(random.Next(6));
  }
  for (int i = 0; i < 6; ++i) {
    // The same spell can be drawn more than once; each card gets its own clone, so that the
    // catalogue's spell isn't shared.
    const Held<CardAbility> spell = spells[random.Next(spells.Count())];
    Board().InsertIntoDeck(New<CardData>(CardClass::spell, Clone(spell)));
    log += NameOf(spell->cardName) + " ";
  }
}

// ---------------------------------------------------------------- moves

// What the hand can take: nothing that is spent, and nothing beside a sturdy door.
static bool CanBePickedUp(const Ref<Card>& card) {
  if (!card || !card->isDraggable || card->isHidden || card->cardClass == CardClass::hero) return false;
  const Ref<PlayerCardSlot> slot = card->currentPlayerCardSlot;
  // A spent card can be moved only out of the hand, and only with the Bottomlessbag.
  if (card->isConsumed) return slot && slot->IsHand() && HasItem(ItemName::Bottomlessbag);
  // A door counts only while it lies in a lane. It then holds the cards in the lanes next to its
  // own, not those in its own lane by this rule.
  const Ref<Card> door = Board().GetAllCardsWithActiveStickers().Find([](const Ref<Card>& other) {
    return other->HasSticker(StickerName::sturdydoor) && other->currentLane;
  });
  return !door || !Spells().GetAdjacentLanes(card->currentLane).Contains(door->currentLane);
}

// Lists moves without asking the rules; that is left to IsAllowed. Only the place where the card
// lies is left out: a card in a lane has 3 lanes, 4 slots and the shop, 8 moves in all, and one in
// a slot has 4 lanes, 3 slots and the shop, also 8.
List<RandomPlayer::Move> RandomPlayer::AllMoves() const {
  List<Ref<Card>> cards = Spells().GetAllTopCards().Where(CanBePickedUp);
  cards.AddAll(Spells().GetAllPlayerSlotCards().Where(CanBePickedUp));
  List<Move> moves;
  for (const Ref<Card>& card : cards) {
    for (int lane = 0; lane < 4; ++lane)
      if (Board().lanes[lane] != card->currentLane) moves.Add({card, lane, -1});
    for (int slot = 0; slot < 4; ++slot)
      if (Board().GetPlayerCardSlot(SlotType(slot)) != card->currentPlayerCardSlot)
        moves.Add({card, -1, slot});
    moves.Add({card, -1, -1});
  }
  return moves;
}

// Starts the game's own move routine as a check and stops it at once, so the answer has to come
// before Start returns. No answer, or more than one, is entered as a problem. The dragged card is
// set for the time of the check only.
bool RandomPlayer::IsAllowed(const Move& move) {
  struct Answer {
    int count = 0;
    bool isAllowed = false;
  };
  // Shared with the callback, so that the answer still exists if the callback is kept longer than
  // this call.
  const auto answer = std::make_shared<Answer>();
  const ReturnCardActionStatus callback = [answer](const CardActionStatus& status) {
    ++answer->count;
    answer->isAllowed = status.wasSuccessful;
  };
  Game().currentlyDraggedCard = move.card;
  Stop(Start(Game().boardController, Board().CoMoveCard(callback, move.card, move.Target(), true)));
  Game().currentlyDraggedCard = nullptr;
  if (answer->count != 1) problem += "a check answered " + std::to_string(answer->count) + " times\n";
  return answer->isAllowed;
}

// Names what lies at the target now, so it has to be asked before the move is made; afterwards it
// would name the moved card or nothing.
std::string RandomPlayer::Move::Text() const {
  if (lane >= 0)
    return Name(card) + " -> lane " + std::to_string(lane) + " (" + Name(Board().lanes[lane]->TopCard()) +
           ")";
  if (slot < 0) return Name(card) + " -> sold";
  const Ref<Card> held = Board().GetPlayerCardSlot(SlotType(slot))->currentCard;
  return Name(card) + " -> " + NameOf(SlotType(slot)) + " (" + Name(held) + ")";
}

// A lane goes before a slot; with both at -1 the target is the shop.
DropTarget RandomPlayer::Move::Target() const {
  if (lane >= 0) return {.lane = Board().lanes[lane]};
  if (slot >= 0) return {.slot = Board().GetPlayerCardSlot(SlotType(slot))};
  return {.shop = Game().shopController};
}

CardActionStatus RandomPlayer::MakeByRules(const Move& move) { return run.Move(move.card, move.Target()); }

// Where a card lies or will lie: one may still be on its way.
Ref<SceneObject> RandomPlayer::Move::Place() const {
  if (slot >= 0) return Board().GetPlayerCardSlot(SlotType(slot))->cardSlot;
  if (lane < 0) return Game().shopAnchor;
  const LaneController& target = *Board().lanes[lane];
  const Ref<Card> top = target.TopCard();
  // Aims at the slot in which the top card belongs, not at the card. An empty lane has no top
  // card, so its drag area is taken.
  return top ? target.cardSlots[target.GetCardPositionIndexInLaneWithOffset(top)] : target.laneDragArea;
}

// Both ends are shifted by the same amount, so the length and direction of the drag stay as they
// are.
void RandomPlayer::MakeByFinger(const Move& move, Vector2 aside) {
  ObedientPlayer::Drag(ObedientPlayer::At(move.card->object) + aside,
                       ObedientPlayer::At(move.Place()) + aside);
}

bool RandomPlayer::PlayMove() {
  const std::string before = isChecking ? DescribeBoard() : "";
  List<Move> options = AllMoves();
  Move chosen;
  // Each option is drawn at most once, so this ends with a move or with none left. A stubborn
  // player takes the first one drawn, without a check; otherwise `isWilling` is asked only about
  // moves that are allowed.
  while (!options.IsEmpty() && !chosen.card) {
    const Move move = options.TakeAt(random.Next(options.Count()));
    if (isStubborn || (IsAllowed(move) && (!isWilling || isWilling(move.card, move.lane, move.slot))))
      chosen = move;
  }
  // All the checks above should have left the board as it was.
  if (isChecking && DescribeBoard() != before)
    problem += "looking at moves changed the board: " + before + " -> " + DescribeBoard() + "\n";
  if (!chosen.card) return false;

  log += chosen.Text();
  if (isChecking) run.Hero()->cardUI->UpdateUI();  // whoever looks on may have healed him
  const CardActionStatus status = hand ? hand(chosen) : MakeByRules(chosen);
  // Counts attempts: a stubborn player's refused move is counted, too.
  ++moves;
  if (!status.wasSuccessful && !isStubborn) problem += "an allowed move was refused\n";
  if (!run.Errors().empty()) problem += run.Errors();
  if (isChecking) {
    run.Wait(0.1f);  // a spent card is still on its way out
    Check();
    log += "  = " + DescribeBoard();
  }
  log += "\n";
  return true;
}

// ---------------------------------------------------------------- what always holds

// What is wrong with what the player sees of a card; "" when nothing is.
static std::string FlawOfFace(const Card& card) {
  const CardUI& face = *card.cardUI;
  const auto isOn = [](const Ref<Image>& image) { return image->object->IsSwitchedOn(); };
  // Just one side may be switched on: the back when the card is hidden, the front when it isn't.
  // The two tests together also catch both being on or both off.
  if (isOn(face.cardBack) != card.isHidden || isOn(face.cardBg) == card.isHidden)
    return "shows the wrong side";
  if (card.isHidden) return "";
  // An image can be faded by its own alpha or by its material's "_Fade", so both have to be full.
  for (const Ref<Image>& image : {face.cardBg, face.cardImage})
    if (image->Alpha() < 1 || (image->GetMaterial() && image->GetMaterial()->GetFloat("_Fade") < 1))
      return "is half gone";
  // The number of these cards isn't compared, but their sides, images and sign are.
  const bool isSecret = card.cardClass == CardClass::hero || card.HasSticker(StickerName::mimic, true);
  // A value of 0 is shown as no number, except on a consumed card, which shows its 0.
  const bool hasNumber = card.isConsumed || (card.CardHasValue() && card.GetCardValue() > 0);
  const std::string number = hasNumber ? std::to_string(card.GetCardValue()) : "";
  if (!isSecret && face.valueText->GetText() != number)
    return "shows '" + face.valueText->GetText() + "' in place of '" + number + "'";
  return face.iconText->GetText().empty() ? "has no sign" : "";
}

// What the hero shows: his health, his card actions and the gold of the run, before that in the pouch.
static std::string FlawOfHero(const Card& hero) {
  // Tags in the text would make equal numbers look different.
  const auto read = [](const Ref<Text>& text) { return WithoutTags(text->GetText()); };
  const CardUI& face = *hero.cardUI;
  const std::string health = std::to_string(hero.health) + "/" + std::to_string(hero.maxHealth);
  if (read(face.healthText) != health) return "shows " + read(face.healthText) + " in place of " + health;
  if (read(face.iconText) != std::to_string(Board().currentCardActions))
    return "shows " + read(face.iconText) + " actions";
  return read(face.goldText).starts_with(std::to_string(Game().gold))
             ? ""
             : "shows " + read(face.goldText) + " gold";
}

// The remainder takes an angle to the nearest full turn: 359.6 becomes -0.4 and passes, 90 stays
// 90 and fails. The z angle is left out, so a card may lie turned in its own plane.
static bool IsFlat(const SceneObject& object) {
  const Vector3 angles = object.LocalAngles();
  return std::abs(std::remainder(angles.x, 360.0f)) + std::abs(std::remainder(angles.y, 360.0f)) < 1;
}

// Goes through lanes, slots and decks after a move and enters every flaw it finds, not just the
// first. When the run is over there is nothing to hold it to.
void RandomPlayer::Check() {
  if (run.IsOver()) return;
  const auto fail = [&](const std::string& what) { problem += what + "\n"; };
  // Kept across all lanes and slots, so that a card found in a lane and again in a slot is
  // noticed, as are two cards with one record.
  std::set<const Card*> seen;
  std::set<const CardData*> records;
  const auto look = [&](const Ref<Card>& card, const std::string& place) {
    const std::string name = Name(card) + " in " + place;
    if (!seen.insert(card.Get()).second) fail(name + " lies in two places");
    if (!records.insert(card->cardData.Get()).second) fail(name + " shares its record with another card");
    if (card->value < 0 || card->health < 0) fail(name + " is below 0");
    if (card->isDead) fail(name + " is dead");
    if (!card->object->IsActive()) fail(name + " is switched off");
    // While a card is still moving, its position and angle say nothing, so they are judged only
    // without tweens.
    const bool isAtRest = !HasTweens(card->object);
    if (isAtRest && card->object->LocalPosition().Length() > 1) fail(name + " lies beside its place");
    if (isAtRest && !IsFlat(*card->object)) fail(name + " stands edge-on");
    if (const std::string flaw = FlawOfFace(*card); !flaw.empty()) fail(name + " " + flaw);
    for (const Ref<StickerController>& sticker : card->stickers)
      if (!IsFlat(*sticker->object)) fail(name + " has a sticker that stands edge-on");
  };
  for (int i = 0; i < 4; ++i) {
    const Ref<LaneController> lane = Board().lanes[i];
    const std::string place = "lane " + std::to_string(i);
    // Blocked slots take up room as cards do: with 2 blocked, a lane may hold 2 cards fewer than
    // its capacity.
    if (lane->currentLaneCards.Count() + lane->blockedSlotsOffset > LaneController::capacity)
      fail(place + " is over its room");
    for (const Ref<Card>& card : lane->currentLaneCards) {
      if (!card) {
        fail(place + " holds a card that has gone");
        continue;
      }
      look(card, place);
      // Lane and card know of each other, and both sides must agree; a card in a lane may not name
      // a slot as well.
      if (card->currentLane != lane) fail(Name(card) + " doesn't know that it lies in " + place);
      if (card->currentPlayerCardSlot) fail(Name(card) + " in " + place + " thinks it lies in a hand");
    }
    if (lane->TopCard() && lane->TopCard()->isHidden) fail("the top card of " + place + " is face down");
  }
  for (const Ref<PlayerCardSlot>& slot : Board().playerCardSlots) {
    const std::string place = NameOf(slot->playerCardSlotType);
    if (!slot->currentCard) continue;
    look(slot->currentCard, place);
    if (slot->currentCard->currentPlayerCardSlot != slot)
      fail(Name(slot->currentCard) + " doesn't know that it lies in " + place);
  }
  for (const auto* deck :
       {&Board().deck, &Board().spellDeck, &Board().bossDeck, &Board().obstacleDeck, &Board().chestDeck})
    for (const Held<CardData>& card : *deck) {
      if (!card) fail("a deck holds nothing");
      if (card && card->value < 0) fail("a card in a deck is below 0");
    }
  if (!run.Hero() || run.Hero()->health <= 0) fail("the hero is dead, but the game goes on");
  if (!Game().canPlay) fail("play was not given back");
  if (const std::string flaw = FlawOfHero(*run.Hero()); !flaw.empty()) fail("the hero " + flaw);
  if (Game().gold < 0 || Board().currentCardActions < 0) fail("gold or actions below 0");
}

// ---------------------------------------------------------------- a run

RandomPlayer::End RandomPlayer::PlayRun(int mostDecks) {
  // The log is cleared for each deck, so after a failure it holds the moves of the deck that
  // failed.
  for (decks = 1;; ++decks) {
    log.clear();
    if (hasAnything) TakeAnything();
    if (isChecking) log += DescribeBoard() + "\n";
    for (int move = 0; !run.IsOver(); ++move) {
      // Stops a deck that goes on for ever: with move 1001 this text makes the next line return
      // Broken.
      if (move > 1000) problem += "a deck without an end\n";
      if (!problem.empty()) return End::Broken;
      if (!PlayMove()) return End::Stuck;
      // Healing ends after the first 300 moves of a deck, so that the hero can die and a long deck
      // still comes to an end. Health above the maximum is kept.
      if (isImmortal && move < 300 && !run.IsOver())
        run.Hero()->health = std::max(run.Hero()->health, run.Hero()->maxHealth);
    }
    if (!problem.empty()) return End::Broken;
    // Both are read before the wait, which can go on to the next deck and change them.
    const bool isWon = Game().isWin;
    const int deck = Board().currentDeckIndex;
    if (!run.WaitForNextDeck()) problem += "nothing came after the end of a deck\n";
    problem += run.Errors();
    if (!problem.empty()) return End::Broken;
    // An index that hasn't grown means that no further deck came, so the run has ended, won or
    // lost.
    if (Board().currentDeckIndex <= deck) return isWon ? End::Won : End::Lost;
    // Going on from the last deck asked for counts as won, though the run itself could continue.
    if (decks == mostDecks) return End::Won;
  }
}
