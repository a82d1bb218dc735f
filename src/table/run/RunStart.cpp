/*
 * Prepares the player's current game from the chosen settings and then opens the table on it.
 * SetUp makes a new game state first and then looks at the run saved for the same mode, which it
 * deletes, leaves to be continued or passes over as incompatible. Only when nothing is continued
 * does a challenge variant get a challenge from NewChallenge, which reads the hero data made just
 * before.
 */
#include "table/run/RunStart.h"

#include <cstring>

#include "app/LoadManager.h"
#include "gamedata/DailyDate.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Json.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"

RunStart RunStart::wanted;

namespace {

// A challenge as its menu would draw it up, with the hero's own spell and item and the first of all others.
// It takes the place of the player's own.
Held<ChallengeData> NewChallenge(const RunStart& run, const HeroData& hero) {
  const Held<ChallengeData> challenge = New<ChallengeData>();
  // The challenge type is the variant's name without its leading "challenge", so the names in both
  // enums have to agree.
  EnumExtensions::TryParseEnum(NameOf(run.variant).substr(strlen("challenge")), challenge->challengeType);
  challenge->dayOfYear = DateTime::Now().DayOfYear();
  challenge->HeroName = run.hero;
  challenge->heroCardNames = hero.currentSpellCards;
  challenge->heroItemNames = hero.currentInventoryItems;
  // Fills up to five: a hero with 2 spells gets the first 3 of the list, one with 5 gets none.
  for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
    if (challenge->heroCardNames.Count() < 5) challenge->heroCardNames.Add(spell->cardName);
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
    if (challenge->heroItemNames.Count() < 5) challenge->heroItemNames.Add(item->inventoryItemName);
  challenge->bossTypes = {CardData::CardBossType::hoerni, CardData::CardBossType::rage,
                          CardData::CardBossType::drybones, CardData::CardBossType::ogor,
                          CardData::CardBossType::bat};
  challenge->goldRequired = {30, 40, 50, 60, 70};
  challenge->challengeProgressData.Add(New<ChallengeProgressData>());
  List<Held<ChallengeData>>& all = Records().challenges;
  // One challenge per type: the earlier one goes, and its progress with it.
  all.RemoveAll(
      [&](const Held<ChallengeData>& other) { return other->challengeType == challenge->challengeType; });
  all.Add(challenge);
  return challenge;
}

}  // namespace

void RunStart::SetUp() const {
  PersistentDataManager& player = Player();
  const Held<GameState> game = New<GameState>();
  game->gameMode = New<GameMode>(mode, variant);
  game->dateTimeString = variant == GameMode::ModeVariant::daily ? WriteDailyDate(DateTime::Now()) : "";
  game->difficulty = difficulty;
  game->bossType = boss;
  game->tavernIndex = tavern >= 0 ? tavern : player.GetTavernBGIndex();
  player.gameState = game;
  // With 0 the generator is left as it is.
  if (seed != 0) ChestManager::Instance->rng = SeededRandom(seed);

  game->CreateHeroData(Clone(GameDataManager::Instance->GetHeroDataFromHeroName(hero)));

  const Held<ActiveSaveGame> left = player.GetSaveGameForMode(game->gameMode);
  // Without isHeroWanted the hero in the settings is a mere default and mustn't cost the player
  // his saved run.
  const bool isOfOther = left && isHeroWanted && left->gameState->heroData->heroName != hero;
  const bool isGivenUp = left && (isNew || isOfOther);
  if (isGivenUp) player.DeleteGameSaveForMode(game->gameMode);
  const bool isContinued = left && !isGivenUp && player.IsSaveGameCompatible(game->gameMode);
  // A continued run keeps its own tavern unless one was named; 0 counts as named, -1 doesn't.
  if (isContinued && tavern >= 0) left->gameState->tavernIndex = tavern;
  if (IsChallenge(variant) && !isContinued)
    ChallengesManager::Instance->currentChallengeData = NewChallenge(*this, *game->heroData);
}

void RunStart::Begin() const {
  SetUp();
  LoadManager::Instance->LoadScene("GameScene", 350);
}
