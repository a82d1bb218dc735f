#include "playerdata/ChallengesManager.h"

#include "board/GameDataManager.h"
#include "board/ListExtensions.h"
#include "board/Names.h"
#include "live/InternetUtility.h"
#include "platform/base/Log.h"
#include "playerdata/PersistentDataManager.h"

DESCRIBE(ChallengesManager, internetUtility)

using Type = ChallengeTypeData::ChallengeType;
using Variant = GameMode::ModeVariant;

// ---------------------------------------------------------------- the schedule

void ChallengesManager::OnStarted() { Start(this, CoInit()); }

Co ChallengesManager::CoInit() {
  isInit = false;
  co_await CoReadDate();
  Generate(currentDate);
}

Co ChallengesManager::CoReadDate() {
  const Ref<InternetUtility> internet = internetUtility;
  Start(this, internet->CoRequestDate());
  co_await Until([internet] { return !internet->isRequestingDate; });
  currentDate = internet->requestingDatehasSucceeded ? internet->currentDate : DateTime::Now();
}

bool ChallengesManager::HasDayChanged() {
  const int known = currentDate.DayOfYear(), today = DateTime::Now().DayOfYear();
  Log("App resumed");
  Log("Manager: " + std::to_string(known) + " -> " + std::to_string(today));
  if (known != today) Start(this, CoInit());
  return known != today;
}

// Two different types a day, none of them on the day before. Types are drawn from a bag, which is filled anew
// when it has none to offer: what was left in it then is dropped.
void ChallengesManager::Generate(DateTime date) {
  static const List<Type> all{Type::BossRush, Type::GreedGauntlet, Type::BareBones, Type::DeathsDeal,
                              Type::Shapeshifter};
  constexpr int typesADay = 2;
  SeededRandom random(date.Year());
  List<Type> bag = all, yesterday;
  challengeTypes.Clear();
  const int days = DateTime::Of(date.Year(), 12, 31).DayOfYear();
  for (int day = 1; day <= days; ++day) {
    List<Type> today;
    const auto isFree = [&](Type type) { return !yesterday.Contains(type) && !today.Contains(type); };
    while (today.Count() < typesADay) {
      if (!bag.Any(isFree)) bag = all;
      const Type type = ListExtensions::GetRandomWithSeed(bag.Where(isFree), random);
      bag.Remove(type);
      today.Add(type);
      challengeTypes.Add({day, type});
    }
    yesterday = today;
  }
  isInit = true;
}

Co ChallengesManager::CoGetTodaysChallengeTypes(std::function<void(List<ChallengeTypeData>)> callback) {
  co_await Until([this] { return isInit; });
  co_await CoReadDate();
  const int today = currentDate.DayOfYear();
  callback(challengeTypes.Where([&](const ChallengeTypeData& entry) { return entry.dayOfYear == today; }));
}

// ---------------------------------------------------------------- the player's challenges

namespace {

// Some of them in random order; all, when there are fewer.
template <class T>
List<T> Pick(List<T> pool, int count) {
  List<T> picked;
  while (picked.Count() < count && !pool.IsEmpty()) picked.Add(ListExtensions::TakeRandom(pool));
  return picked;
}

}  // namespace

Held<ChallengeData> ChallengesManager::CreateNewChallenge(Type challengeType, int dayOfYear) {
  constexpr int picks = 4, bosses = 5;
  PersistentDataManager& player = *PersistentDataManager::Instance;
  const GameDataManager& data = *GameDataManager::Instance;
  const Held<ChallengeData> challenge = New<ChallengeData>();
  challenge->dayOfYear = dayOfYear;
  challenge->challengeType = challengeType;
  const List<HeroName> heroes =
      player.unlocks->unlockedHeroes.Where([](HeroName hero) { return hero != HeroName::Knight; });
  challenge->HeroName = heroes.IsEmpty() ? HeroName::Froggo : ListExtensions::GetRandom(heroes);

  // Which spells there are depends on the current game's mode.
  player.gameState = New<GameState>();
  player.gameState->gameMode = New<GameMode>(GameMode::Mode::standard, VariantOf(challengeType));
  const Held<HeroData> hero = data.GetHeroDataFromHeroName(challenge->HeroName);
  challenge->heroCardNames.Add(hero->heroCardName);
  for (const Held<CardAbility>& spell : Pick(data.GetAllUnlockedNonClassCardAbilities(false), picks))
    challenge->heroCardNames.Add(spell->cardName);
  challenge->heroItemNames.Add(hero->heroItemName);
  for (const Held<InventoryItemData>& item : Pick(data.GetAllUnlockedNonClassItems(), picks))
    challenge->heroItemNames.Add(item->inventoryItemName);

  if (challengeType == Type::Shapeshifter) {
    challenge->HeroName = HeroName::Knight;
    challenge->heroCardNames = {SpellName::Shapeshift};
    challenge->heroItemNames.Clear();
  }
  if (challengeType == Type::GreedGauntlet) challenge->goldRequired = {75, 125, 250, 500, 750};
  if (challengeType == Type::BossRush) challenge->bossTypes = Pick(AllBosses(), bosses);
  challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  player.generalSaveData->challenges.Add(challenge);
  player.Save();
  return challenge;
}

Held<ChallengeData> ChallengesManager::RerollChallenge(Held<ChallengeData> challengeData) {
  PersistentDataManager& player = *PersistentDataManager::Instance;
  const Type type = challengeData->challengeType;
  const int day = challengeData->dayOfYear;
  player.generalSaveData->challenges.RemoveAll([&](const Held<ChallengeData>& challenge) {
    return challenge->challengeType == type && challenge->dayOfYear == day;
  });
  player.DeleteGameSaveForMode(New<GameMode>(GameMode::Mode::standard, VariantOf(type)));
  return CreateNewChallenge(type, day);
}

Variant ChallengesManager::VariantOf(Type type) {
  Variant variant = Variant::normal;
  EnumExtensions::TryParseEnum("challenge" + NameOf(type), variant);
  return variant;
}

Held<ChallengeData> ChallengesManager::Current() {
  const Held<ChallengeData> current = Instance ? Instance->currentChallengeData : Held<ChallengeData>();
  return PersistentDataManager::Instance->generalSaveData->challenges.Find([&](const auto& challenge) {
    return current && challenge->challengeType == current->challengeType &&
           challenge->dayOfYear == current->dayOfYear;
  });
}

Held<ChallengeData> ChallengesManager::ChallengeOf(Variant variant) {
  Held<ChallengeData> newest;
  for (const Held<ChallengeData>& challenge : PersistentDataManager::Instance->generalSaveData->challenges)
    if (variant != Variant::normal && VariantOf(challenge->challengeType) == variant) newest = challenge;
  return newest;
}

bool ChallengesManager::IsMissing(Variant variant) { return IsChallenge(variant) && !ChallengeOf(variant); }
