/*
 * Plans which two challenge types belong to each day of a year, makes the player's own challenge
 * of a type in the save, and clears it away when its day has passed. The start reads the date,
 * then builds the schedule; whoever wants today's types waits for `isInit`, after which both steps
 * run again. A run and its challenge are tied only by mode variant and day of the year: ModeOf
 * goes from challenge to run, ChallengeOf back. The challenges live in the player's records, so
 * what is changed there lasts only once Player().Save() has been called.
 */
#include "playerdata/ChallengesManager.h"

#include "gamedata/DailyDate.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"

DESCRIBE(ChallengesManager)

using Type = ChallengeTypeData::ChallengeType;
using Variant = GameMode::ModeVariant;

// ---------------------------------------------------------------- the schedule

void ChallengesManager::OnStarted() { Start(this, CoInit()); }

Co ChallengesManager::CoInit() {
  // Holds back CoGetTodaysChallengeTypes until Generate has built the list and set the flag again.
  isInit = false;
  co_await CoReadDate();
  Generate(currentDate);
}

Co ChallengesManager::CoReadDate() {
  co_await Player().CoRequestCurrentDate();
  // The device's own clock is noted beside the date that was answered, so that OnResumed compares
  // like with like. Measured against `currentDate`, a clock that is a day off would ask for a new
  // start at each resume.
  askedOn = DateTime::Now();
  currentDate = Player().currentDate;
  isDateTrusted = Player().isDateTrusted;
}

void ChallengesManager::OnResumed() {
  Log("App resumed");
  Log("Manager: " + askedOn.DateText() + " -> " + DateTime::Now().DateText());
  if (!IsToday(askedOn)) Start(this, CoInit());
}

// Two different types a day, none of them on the day before. Types are drawn from a bag, which is filled anew
// when it has none to offer: what was left in it then is dropped.
void ChallengesManager::Generate(DateTime date) {
  // Weekly isn't in the list, so the schedule never offers it. The order of the entries counts
  // too: another order gives other days from the same seed.
  static const List<Type> all{Type::BossRush, Type::GreedGauntlet, Type::BareBones, Type::DeathsDeal,
                              Type::Shapeshifter};
  constexpr int typesADay = 2;
  // The year alone is the seed, so each call for a year gives the same schedule, whatever the day.
  // One draw more or less in the loop would shift the types of the days after it.
  SeededRandom random(date.Year());
  List<Type> bag = all, yesterday;
  challengeTypes.Clear();
  // 365, or 366 in a leap year.
  const int days = DateTime::Of(date.Year(), 12, 31).DayOfYear();
  for (int day = 1; day <= days; ++day) {
    List<Type> today;
    const auto isFree = [&](Type type) { return !yesterday.Contains(type) && !today.Contains(type); };
    while (today.Count() < typesADay) {
      // Yesterday's two types and the one already drawn today bar at most three of the five, so a
      // full bag has at least two to offer and the loop ends. With only BossRush left and BossRush
      // on yesterday's list, the bag is filled anew.
      if (!bag.Any(isFree)) bag = all;
      const Type type = ListExtensions::GetRandomWithSeed(bag.Where(isFree), random);
      // Taken out of the bag, the type comes back only with the next filling.
      bag.Remove(type);
      today.Add(type);
      challengeTypes.Add({day, type});
    }
    yesterday = today;
  }
  isInit = true;
}

Co ChallengesManager::CoGetTodaysChallengeTypes(std::function<void(List<ChallengeTypeData>)> callback) {
  // The first start may still be waiting for the date.
  co_await Until([this] { return isInit; });
  co_await CoReadDate();
  Generate(currentDate);  // it may be another year
  const int today = currentDate.DayOfYear();
  // Gives the two entries that Generate made for this day.
  callback(challengeTypes.Where([&](const ChallengeTypeData& entry) { return entry.dayOfYear == today; }));
}

// ---------------------------------------------------------------- the player's challenges

namespace {

// Some of them in random order; all, when there are fewer.
template <class T>
List<T> Pick(List<T> pool, int count) {
  // `pool` is a copy of the caller's list. TakeRandom takes each pick out of it, so no entry comes
  // twice and the loop ends when the pool runs dry.
  List<T> picked;
  while (picked.Count() < count && !pool.IsEmpty()) picked.Add(ListExtensions::TakeRandom(pool));
  return picked;
}

}  // namespace

// Who was in a game when he lost the network goes on with it: nobody knows whether its day is over.
Held<ChallengeData> ChallengesManager::TodaysChallenge(Type type) const {
  const Held<ChallengeData> todays = Records().challenges.Find([&](const Held<ChallengeData>& challenge) {
    return challenge->challengeType == type && challenge->IsOf(currentDate);
  });
  // With a server's date, nothing found means that today's has yet to be made. Only without one
  // does the search go on among challenges that still have a saved run.
  if (todays || isDateTrusted) return todays;
  const List<Held<ChallengeData>> left =
      Records().challenges.Where([type](const Held<ChallengeData>& challenge) {
        return challenge->challengeType == type && Player().HasSaveGameForMode(ModeOf(*challenge));
      });
  // New challenges are added at the end, so the last is the newest.
  return left.IsEmpty() ? nullptr : left.Last();
}

// Replaces the player's current `gameState`, so no run may be in use when it is called. The year
// comes from `currentDate`, which must have been read before. The new challenge is put into the
// save and saved at once.
Held<ChallengeData> ChallengesManager::CreateNewChallenge(Type challengeType, int dayOfYear) {
  constexpr int picks = 4;
  PersistentDataManager& player = Player();
  const GameDataManager& data = *GameDataManager::Instance;
  const Held<ChallengeData> challenge = New<ChallengeData>();
  challenge->dayOfYear = dayOfYear;
  challenge->year = currentDate.Year();
  challenge->challengeType = challengeType;
  // Knight is never drawn; only Shapeshifter sets him, further down.
  const List<HeroName> heroes =
      player.unlocks->unlockedHeroes.Where([](HeroName hero) { return hero != HeroName::Knight; });
  challenge->HeroName = heroes.IsEmpty() ? HeroName::Froggo : ListExtensions::GetRandom(heroes);

  // Which spells there are depends on the current game's mode.
  player.gameState = New<GameState>();
  // ModeOf reads the type and the day, so both have to be set above.
  player.gameState->gameMode = ModeOf(*challenge);
  const Held<HeroData> hero = data.GetHeroDataFromHeroName(challenge->HeroName);
  challenge->heroCardNames.Add(hero->heroCardName);
  // With the hero's own card that makes five at most, fewer when not enough is unlocked. The items
  // go the same way.
  for (const Held<CardAbility>& spell : Pick(data.GetAllUnlockedNonClassCardAbilities(false), picks))
    challenge->heroCardNames.Add(spell->cardName);
  challenge->heroItemNames.Add(hero->heroItemName);
  for (const Held<InventoryItemData>& item : Pick(data.GetAllUnlockedNonClassItems(), picks))
    challenge->heroItemNames.Add(item->inventoryItemName);

  // Overwrites the hero, cards and items drawn above: this type starts with one card and no items.
  if (challengeType == Type::Shapeshifter) {
    challenge->HeroName = HeroName::Knight;
    challenge->heroCardNames = {SpellName::Shapeshift};
    challenge->heroItemNames.Clear();
  }
  // One sum for each of the five games; the list stays empty for the other types.
  if (challengeType == Type::GreedGauntlet) challenge->goldRequired = {75, 125, 250, 500, 750};
  if (challengeType == Type::BossRush) challenge->bossTypes = Pick(AllBosses(), ChallengeData::games);
  // The first game is there from the start, so Games() is 1 and EndGame finds a last entry to
  // mark.
  challenge->challengeProgressData.Add(New<ChallengeProgressData>());

  // Without a network no other goes, and in a year the same days come again.
  constexpr int mostOfAType = 5;
  List<Held<ChallengeData>>& all = player.generalSaveData->challenges;
  const auto isOfType = [&](const auto& other) { return other->challengeType == challengeType; };
  // The year isn't compared: a run knows only type and day, so two challenges alike in both
  // couldn't be told apart.
  all.RemoveAll([&](const auto& other) { return isOfType(other) && other->dayOfYear == dayOfYear; });
  // Find gives the first, which is the oldest. With five of a type one goes, and the new one makes
  // it five again.
  if (all.CountOf(isOfType) >= mostOfAType) all.Remove(all.Find(isOfType));
  all.Add(challenge);
  player.Save();
  return challenge;
}

Held<ChallengeData> ChallengesManager::RerollChallenge(Held<ChallengeData> challengeData) {
  PersistentDataManager& player = Player();
  const Type type = challengeData->challengeType;
  const int day = challengeData->dayOfYear;
  // The run is found by the old challenge's day. It has to go first, since the new challenge may
  // have another day.
  player.DeleteGameSaveForMode(ModeOf(*challengeData));
  player.generalSaveData->challenges.RemoveAll([&](const Held<ChallengeData>& challenge) {
    return challenge->challengeType == type && challenge->dayOfYear == day;
  });
  return CreateNewChallenge(type, currentDate.DayOfYear());  // the old one may have waited for a network
}

// One of the two clocks is enough, the player's date or the device's.
static bool IsOfDay(const ChallengeData& challenge, int daysAhead) {
  return challenge.IsOf(Player().Today().AddDays(daysAhead)) ||
         challenge.IsOf(DateTime::Now().AddDays(daysAhead));  // a server's clock can be wrong, too
}

// Tomorrow's counts as not over, for a clock that has gone back a day. A challenge of day 100 is
// kept while either clock shows day 99 or 100, and is over when both show 101.
bool ChallengesManager::IsOver(const ChallengeData& challenge) {
  return !IsOfDay(challenge, 0) && !IsOfDay(challenge, 1);
}

// Yesterday's stay in the save, and after a flight west tomorrow's, too: another flight can bring them back.
void ChallengesManager::EndOldChallenges() {
  GeneralSaveData& save = Records();
  int changes = 0;
  for (const Held<ChallengeData>& challenge : save.challenges) {
    // Chests come before the removal below, which would take the unclaimed win with it. GiveChests
    // sets the claimed flag, so the next call passes this challenge by.
    if (!IsOver(*challenge) || !challenge->IsWon() || challenge->challengeRewardClaimed) continue;
    GiveChests(*challenge);
    ++changes;
  }
  if (isDateTrusted)
    changes += save.challenges.RemoveAll(
        [](const Held<ChallengeData>& challenge) { return IsOver(*challenge) && !IsOfDay(*challenge, -1); });
  if (changes > 0) Player().Save();
  if (!isDateTrusted) return;
  // Goes through a copy of the list, since runs are deleted on the way.
  for (const Held<ActiveSaveGame>& run : List(save.activeSaveGames)) {
    const Held<GameMode> game = run->activeSaveGameMode;
    const Held<ChallengeData> challenge = ChallengeOf(*game);
    // ChallengeOf gives nothing for an ordinary run, too; without the check of the variant those
    // would be deleted.
    if (IsChallenge(game->variant) && (!challenge || IsOver(*challenge)))
      Player().DeleteGameSaveForMode(game);
  }
}

List<Held<CardData>> ChallengesManager::ChestsOf(const ChallengeData& challenge) {
  // Seeded by day and type, so the chests shown beforehand are the ones given later. Another order
  // of the ChallengeType values would change them.
  SeededRandom random(challenge.dayOfYear + int(challenge.challengeType));
  List<CardData::CardType> types = ChestManager::ChestTypes();
  List<Held<CardData>> chests;
  // No lost game gives three chests, one gives two, and from three on there are none.
  for (int left = 3 - challenge.Lost(); left > 0; --left) {
    const CardData::CardType type = ListExtensions::GetRandomWithSeed(types, random);
    // Keeps the chests of one challenge different from each other.
    types.Remove(type);
    chests.Add(New<CardData>(CardData::CardClass::chest, 0, type));
  }
  return chests;
}

// Doesn't look at the claimed flag itself: the caller checks it first, or the chests are given
// twice.
void ChallengesManager::GiveChests(ChallengeData& challenge) {
  const bool isFlawless = challenge.Lost() == 0;
  const List<Held<CardData>> chests = ChestsOf(challenge);
  for (int i = 0; i < chests.Count(); ++i) {
    // Without a lost game the first chest is boosted for certain and the others by chance. After a
    // loss none is, and no number is drawn.
    const bool isBoosted = isFlawless && (i == 0 || Chance::Range(1, 101) < 25);
    Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(
        chests[i], ChestManager::ChestSource::Challenge, true, false, isBoosted, !isBoosted, false));
  }
  challenge.challengeRewardClaimed = true;
}

Held<GameMode> ChallengesManager::ModeOf(const ChallengeData& challenge) {
  Variant variant = Variant::normal;
  // The variant is found by its name, BossRush becoming challengeBossRush. The two enums must keep
  // their names in step.
  EnumExtensions::TryParseEnum("challenge" + NameOf(challenge.challengeType), variant);
  return New<GameMode>(GameMode::Mode::standard, variant, challenge.dayOfYear);
}

Held<ChallengeData> ChallengesManager::Current() {
  const Held<ChallengeData> current = Instance ? Instance->currentChallengeData : Held<ChallengeData>();
  // Looks it up by type and day instead of handing out the held object, which may have been
  // replaced or removed in the save since. With nothing set, no entry matches.
  return Records().challenges.Find([&](const auto& challenge) {
    return current && challenge->challengeType == current->challengeType &&
           challenge->dayOfYear == current->dayOfYear;
  });
}

// Goes through the whole list, so the last match wins. A run whose day is 0 fits a challenge of
// its type on whatever day.
Held<ChallengeData> ChallengesManager::ChallengeOf(const GameMode& run) {
  Held<ChallengeData> newest;
  if (!IsChallenge(run.variant)) return newest;
  for (const Held<ChallengeData>& challenge : Records().challenges) {
    const bool isOfDay = run.challengeDay == 0 || run.challengeDay == challenge->dayOfYear;
    if (isOfDay && ModeOf(*challenge)->variant == run.variant) newest = challenge;
  }
  return newest;
}

bool ChallengesManager::IsMissing(const GameMode& run) {
  return IsChallenge(run.variant) && !ChallengeOf(run);
}
