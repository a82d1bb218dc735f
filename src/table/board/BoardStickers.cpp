/*
 * Gives cards their stickers and creates the bosses and the chest. Ordinary cards get a random
 * sticker that passes IsExcludedBy and Suits, while a boss gets its own from BossSticker, with
 * numbers set by deck and difficulty. Bosses start in NewBoss and are finished in GetBossCardData,
 * which settles the type, sticker and health in that order. The picks draw from the run's seeded
 * random, so an added or dropped draw shifts the ones that follow.
 */
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/ChestManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameState.h"
#include "playerdata/Unlocks.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

using StickerType = StickerData::StickerType;
using StickerCardType = StickerData::StickerCardType;

bool Carries(const Held<CardData>& card, StickerName name) {
  return card->stickerData.Any(
      [&](const Held<StickerData>& sticker) { return sticker->stickerName == name; });
}

// Some stickers make no sense together, and no card gets the same one twice.
bool IsExcludedBy(const Held<CardData>& card, StickerName name) {
  using enum StickerData::StickerName;
  // Stickers that react to a move would do nothing on a card that cannot be moved.
  static const List<StickerName> needsMoving{WhenMovedIncreaseValue, WhenMovedLoseCardAction,
                                             WhenMovedDealDamageToHero, WhenMovedDecreaseValue};
  return Carries(card, name) || (Carries(card, CardCanNotBeMoved) && needsMoving.Contains(name)) ||
         (Carries(card, CardCanNotBeEquipped) && name == CardCanNotBeSold) ||
         (Carries(card, CardCanNotBeSold) && name == CardCanNotBeEquipped);
}

bool Suits(const Held<StickerData>& sticker, CardClass cardClass) {
  const List<StickerCardType>& types = sticker->stickerCardTypes;
  StickerCardType own{};
  // Matches the two enums by name, so a card class and its sticker card type must be spelled
  // alike. A class without a namesake can still match through "all" or, for item classes, "item".
  // The hero takes any sticker.
  const bool isOwn = ParseEnum(NameOf(cardClass), own) && types.Contains(own);
  return cardClass == CardClass::hero || isOwn || types.Contains(StickerCardType::all) ||
         (IsItemClass(cardClass) && types.Contains(StickerCardType::item));
}

Held<CardData> AddPicked(const Held<CardData>& card, const List<Held<StickerData>>& candidates) {
  // Without candidates the card comes back unchanged and nothing is drawn.
  if (candidates.IsEmpty()) return card;
  const Held<StickerData> sticker =
      Clone(ListExtensions::GetRandomWithSeed(candidates, Game().generalSeededRandom));
  card->AddSticker(sticker);
  Log("Adding sticker to: " + NameOf(card->cardClass) + " -> " + NameOf(sticker->stickerName));
  return card;
}

// The numbers of the bosses' stickers: by the deck of the run, or by the difficulty.
struct BossNumbers {
  BossType boss;
  List<int> requiredByDeck, requiredByDifficulty, changeByDeck, changeByDifficulty;
};
const List<BossNumbers>& AllBossNumbers() {
  static const List<BossNumbers> numbers{
      {BossType::hoerni, {}, {}, {1, 2, 3, 4, 5, 6}, {0, 0, 1, 2, 3, 4, 4, 4, 4, 4}},
      {BossType::rage, {1, 2, 3, 4, 5, 6}, {}, {}, {1, 1, 1, 2, 2, 3, 3, 3, 3, 3}},
      {BossType::drybones, {2, 2, 2, 3, 3, 4}, {}, {}, {2, 2, 3, 4, 5, 6, 6, 6, 6, 6}},
      {BossType::bat, {5, 4, 3, 2, 1, 1}, {}, {}, {1, 2, 2, 3, 4, 5, 5, 5, 5, 5}},
      {BossType::slime, {}, {2, 2, 2, 3, 3, 4, 4, 4, 4, 4}, {}, {}},
      {BossType::souleater, {1, 1, 1, 2, 2, 3, 3, 3, 3, 3}, {}, {}, {}},
      {BossType::goblinqueen, {1, 1, 1, 2, 2, 3, 3, 3, 3, 3}, {}, {}, {}},
      {BossType::ghoul, {}, {7, 6, 5, 4, 3, 2, 2, 2, 2, 2}, {}, {}},
  };
  return numbers;
}

// An index past the end reads the last entry, so a short list stays at its last value for later
// decks or higher difficulties.
int At(const List<int>& list, int index) {
  return list.IsEmpty() ? 0 : list[Clamp(index, 0, list.Count() - 1)];
}

Held<StickerData> BossSticker(BossType boss, int deckIndex, int difficulty) {
  const Held<StickerData> sticker = GameDataManager::Instance->GetStickerOfBoss(boss);
  for (const BossNumbers& numbers : AllBossNumbers()) {
    if (numbers.boss != boss || !sticker) continue;
    // With both lists empty the amount from the game data stays; writing the sum would turn it
    // into 0.
    if (!numbers.requiredByDeck.IsEmpty() || !numbers.requiredByDifficulty.IsEmpty())
      sticker->requiredAmount =
          At(numbers.requiredByDeck, deckIndex) + At(numbers.requiredByDifficulty, difficulty);
    if (!numbers.changeByDeck.IsEmpty() || !numbers.changeByDifficulty.IsEmpty())
      sticker->valueChangeAmount =
          At(numbers.changeByDeck, deckIndex) + At(numbers.changeByDifficulty, difficulty);
  }
  return sticker;
}

Held<CardData> NewBoss(BossType boss) {
  // The value of 1 is provisional; GetBossCardData replaces it with the boss's health.
  const Held<CardData> card = New<CardData>(CardClass::monster, 1);
  card->cardBossType = boss;
  return card;
}

bool IsBossRush() { return CurrentVariant() == GameMode::ModeVariant::challengeBossRush; }
bool IsStandardMode() { return !IsClassicMode() && !HasSeveralDecks(CurrentMode()); }

}  // namespace

Held<CardData> BoardController::AddStickerDataToCardData(Held<CardData> card) {
  // Depends on the order in which CardClass declares its values, so a class added after obstacle
  // gets no stickers from here.
  if (card->cardClass > CardClass::obstacle) return card;  // chests and treasure stay as they are
  return AddPicked(card,
                   GameDataManager::Instance->stickerDataBase.Where([&](const Held<StickerData>& sticker) {
                     return sticker->stickerType == StickerType::regular &&
                            sticker->stickerName != StickerName::WhenMovedIncreaseValue &&
                            !IsExcludedBy(card, sticker->stickerName) && Suits(sticker, card->cardClass);
                   }));
}

Held<CardData> BoardController::AddBossStickerDataToCardData(Held<CardData> card) {
  // Applies neither the exclusions nor the class test, and the sticker keeps the amounts from the
  // game data. ApplyAscension uses this to mark an ordinary monster.
  return AddPicked(
      card, GameDataManager::Instance->stickerDataBase.Where(
                [](const Held<StickerData>& sticker) { return sticker->stickerType == StickerType::boss; }));
}

void BoardController::AddStickerToCard(Ref<Card> card) {
  const Held<CardData> record = AddStickerDataToCardData(card->GetCardData());
  // The sticker has been added to the card's data; the live card is then given the new list.
  card->RefreshStickers(record->stickerData);
}

void BoardController::AddStickers() {
  // Rows are difficulties 1 to 10 and columns are deck indexes 0 to 4; values outside use the
  // nearest row or column.
  static const float shares[10][5] = {{0.05f, 0.1f, 0.15f, 0.2f, 0.25f}, {0.05f, 0.1f, 0.15f, 0.2f, 0.25f},
                                      {0.05f, 0.1f, 0.15f, 0.2f, 0.25f}, {0.1f, 0.15f, 0.2f, 0.25f, 0.3f},
                                      {0.1f, 0.15f, 0.2f, 0.25f, 0.3f},  {0.1f, 0.15f, 0.2f, 0.25f, 0.3f},
                                      {0.1f, 0.15f, 0.2f, 0.25f, 0.3f},  {0.15f, 0.2f, 0.25f, 0.3f, 0.35f},
                                      {0.15f, 0.2f, 0.3f, 0.35f, 0.4f},  {0.15f, 0.2f, 0.3f, 0.35f, 0.4f}};
  const float share = shares[Clamp(CurrentGame().difficulty - 1, 0, 9)][Clamp(currentDeckIndex, 0, 4)];
  // Halves go to the even number: 10 cards at a share of 0.25 make 2.5 and so 2 passes.
  const int passes = RoundHalfEven(share * float(deck.Count()));
  Log("Deck amount: " + std::to_string(deck.Count()) + " -> adding: " + std::to_string(passes));
  for (int i = 0; i < passes; ++i) {
    // Listed anew in each pass, so a card that has reached two stickers drops out. A pass can also
    // end without a sticker when the drawn card has no fitting one, so the number of passes is an
    // upper limit.
    const auto targets = deck.Where([](const Held<CardData>& card) { return card->stickerData.Count() < 2; });
    if (!targets.IsEmpty())
      AddStickerDataToCardData(ListExtensions::GetRandomWithSeed(targets, Game().generalSeededRandom));
  }
}

// ---------------------------------------------------------------- bosses

Held<CardData> BoardController::GetBossCardData(Held<CardData> boss) {
  static const List<List<int>> healthTable = ScaleMultiple(0.1f, {3, 8, 10, 13, 15, 17, 19, 21, 23, 25, 27});
  if (boss->cardBossType == BossType::barkeeper0) {
    // Deck indexes 1 to 4 have their own barkeeper and others use the fourth, which relies on the
    // enum values following one another. This must come before BossSticker, which looks the
    // sticker up by the final type.
    const int keeper = currentDeckIndex >= 1 && currentDeckIndex <= 4 ? currentDeckIndex : 4;
    boss->cardBossType = BossType(int(BossType::barkeeper0) + keeper);
  }
  // A boss rush uses the fixed row 1 and no column above 2, so deck index 4 reads column 2.
  // Elsewhere difficulties 0 and 1 share row 0.
  const int column = IsBossRush() ? std::min(currentDeckIndex, 2) : Clamp(currentDeckIndex, 0, 10);
  const int row = IsBossRush() ? 1 : Clamp(CurrentGame().difficulty - 1, 0, 9);
  // Bosses of single-deck standard modes get no sticker, except in a boss rush.
  if (!IsStandardMode() || IsBossRush())
    if (const Held<StickerData> sticker = BossSticker(boss->cardBossType, column, row))
      boss->AddSticker(sticker);
  boss->value = healthTable[row][column];
  Log("BOSS HP: " + std::to_string(boss->value));
  // The mimic gets 0 to 6 extra health and costs one more seeded draw than other bosses. maxHealth
  // is set after this so that it includes the extra.
  if (boss->cardBossType == BossType::mimic)
    boss->value +=
        ListExtensions::GetRandomWithSeed(List<int>{0, 1, 2, 3, 4, 5, 6}, Game().generalSeededRandom);
  boss->maxHealth = boss->value;
  return boss;
}

Held<CardData> BoardController::GetRandomBossCard() {
  // The first deck has a fixed boss and makes no draw for it.
  return GetBossCardData(NewBoss(
      currentDeckIndex == 0 ? BossType::hoerni
                            : ListExtensions::GetRandomWithSeed(AllBosses(), Game().generalSeededRandom)));
}

void BoardController::AddBossCard() {
  const Held<CardData> boss =
      HasSeveralDecks(CurrentMode()) ? GetRandomBossCard() : GetBossCardData(NewBoss(BossType::hoerni));
  // Reads the type from the finished card, so a barkeeper is recorded as the one that was actually
  // chosen.
  PlayerUnlocks().DiscoverBossType(boss->cardBossType);
  bossDeck = {boss};
}

void BoardController::AddBossCards() {
  const Held<ChallengeData> challenge = ChallengesManager::Instance->currentChallengeData;
  // The shorter list decides: 3 progress entries and 5 boss types give 3 bosses. They keep the
  // order of bossTypes.
  const int count = std::min(challenge->challengeProgressData.Count(), challenge->bossTypes.Count());
  bossDeck.Clear();
  for (int i = 0; i < count; ++i) {
    bossDeck.Add(GetBossCardData(NewBoss(challenge->bossTypes[i])));
    PlayerUnlocks().DiscoverBossType(bossDeck.Last()->cardBossType);
  }
}

void BoardController::AddChest() {
  const CardType chest =
      ListExtensions::GetRandomWithSeed(ChestManager::ChestTypes(), Game().generalSeededRandom);
  // Replaces the whole chest deck, so calling this twice still leaves one chest.
  chestDeck = {New<CardData>(CardClass::chest, 0, chest)};
}
