/*
 * Sets up a run from the values in a RunStart and loads the game scene. SetUp builds the
 * GameState, gives it to the player's data, adds the challenge and the hero, and then deals with a
 * kept run of the same mode. Begin does all this before it loads the scene.
 */
#include "run/RunStart.h"

#include "app/LoadManager.h"
#include "board/GameDataManager.h"
#include "platform/base/Json.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/PersistentDataManager.h"
#include "run/DailyDate.h"

RunStart RunStart::wanted;

namespace {

// A challenge as its menu would draw it up: the hero's own spell and item with the first of all others.
Held<ChallengeData> NewChallenge(const RunStart& run, const HeroData& hero) {
  using enum GameMode::ModeVariant;
  const Held<ChallengeData> challenge = New<ChallengeData>();
  challenge->HeroName = run.hero;
  challenge->heroCardNames = {hero.heroCardName};
  challenge->heroItemNames = {hero.heroItemName};
  // Fills up to five spells: the hero's own and four others. If there are fewer, the list stays
  // shorter.
  for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
    if (challenge->heroCardNames.Count() < 5) challenge->heroCardNames.Add(spell->cardName);
  // The same for items, up to three: the hero's own and two others.
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
    if (challenge->heroItemNames.Count() < 3) challenge->heroItemNames.Add(item->inventoryItemName);
  challenge->bossTypes = {CardData::CardBossType::hoerni, CardData::CardBossType::rage,
                          CardData::CardBossType::drybones, CardData::CardBossType::ogor,
                          CardData::CardBossType::bat};
  // Five amounts, as many as there are bosses above.
  challenge->goldRequired = {30, 40, 50, 60, 70};
  return challenge;
}

}  // namespace

void RunStart::SetUp() const {
  PersistentDataManager& player = *PersistentDataManager::Instance;
  const Held<GameState> game = New<GameState>();
  game->gameMode = New<GameMode>(mode, variant);
  // Only a daily run has a day; it is taken from Now, not from UtcNow as the return gifts do.
  game->dateTimeString = variant == GameMode::ModeVariant::daily ? WriteDailyDate(DateTime::Now()) : "";
  game->difficulty = difficulty;
  game->bossType = boss;
  player.gameState = game;

  const Held<HeroData> heroData = GameDataManager::Instance->GetHeroDataFromHeroName(hero);
  // Goes by the variant's name, so a new challenge needs no change here if its name has the
  // prefix.
  if (NameOf(variant).starts_with("challenge"))
    ChallengesManager::Instance->currentChallengeData = NewChallenge(*this, *heroData);
  // A copy, so that the run can change its hero without touching the shared data in
  // GameDataManager.
  game->CreateHeroData(Clone(heroData));

  // A kept run is deleted only if a certain hero was asked for and the run has another. Without
  // such a wish it stays, whoever its hero is.
  const Held<ActiveSaveGame> left = player.GetSaveGameForMode(game->gameMode);
  if (left && isHeroWanted && left->gameState->heroData->heroName != hero)
    player.DeleteGameSaveForMode(game->gameMode);
  else if (left)
    player.IsSaveGameCompatible(game->gameMode);
}

void RunStart::Begin() const {
  SetUp();
  LoadManager::Instance->LoadScene("GameScene", 350);
}
