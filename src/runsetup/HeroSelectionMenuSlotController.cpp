/*
 * Fills one hero's slot in the selection list and passes a click on to the menu that made it.
 * `Setup` shows the hero, the hero's own cards and a score text whose content depends on the mode.
 * In ascension mode, a hero who has completed it also gets golden looks. The menu must set its
 * back reference before the button can be pressed.
 */
#include "runsetup/HeroSelectionMenuSlotController.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Player.h"
#include "runsetup/HeroSelectionMenuController.h"
#include "runsetup/RunSetUp.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/HeroViews.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"

DESCRIBE(HeroSelectionMenuSlotController)

void HeroSelectionMenuSlotController::Setup(Held<HeroData> hero, Held<GameMode> gameMode) {
  // Stored first, since everything below, including `HighscoreText`, reads the hero from the
  // member.
  heroData = std::move(hero);
  heroText->SetText(NameOfHero(heroData->heroName));
  ShowHero(heroCharCard, heroData);
  ShowHerosOwn(spellCard, inventoryItem, heroData);
  // Hidden for everyone at first; only `ShowAsChampion` turns it on again.
  ascensionUI->SetActive(false);
  highscoreText->SetText(HighscoreText(*gameMode));
  playButton->onClick.Join(this, [this] { Play(); });
  if (gameMode->mode != GameMode::Mode::ascension) return;
  const Held<AscensionHighscore> record =
      Player().highscores->GetAscensionHighscoreForHero(heroData->heroName);
  if (record->completed) ShowAsChampion();
}

void HeroSelectionMenuSlotController::Play() { HeroSelectionMenuController->Play(heroData); }

std::string HeroSelectionMenuSlotController::HighscoreText(const GameMode& gameMode) const {
  const PersistentDataManager& player = Player();
  const HeroData::HeroName hero = heroData->heroName;
  // Ascension shows no count of games, only the level reached or that it is completed.
  if (gameMode.mode == GameMode::Mode::ascension) {
    const Held<AscensionHighscore> record = player.highscores->GetAscensionHighscoreForHero(hero);
    return record->completed ? Localization::Get("ascension.completed")
                             : Localization::Get("ascension.name") + ": " + std::to_string(record->current);
  }
  // Serves both the tracked games and the highscores, hence the generic parameter. Entries without
  // a game mode are skipped before their mode is read, and variants other than normal don't count.
  const auto isOfThis = [&](const auto& one) {
    return one->heroName == hero && one->gameMode && one->gameMode->mode == gameMode.mode &&
           one->gameMode->variant == GameMode::ModeVariant::normal;
  };
  const std::string games =
      RunSetUp::GamesText(player.generalSaveData->heroGameTrackingData.Where(isOfThis).Sum(
          [](const Held<HeroGameTrackingData>& played) { return played->gamesPlayedAmount; }));
  if (gameMode.mode != GameMode::Mode::standardDelve)
    return games + RunSetUp::BestScoreText(player.highscores->highscoreList.Where(isOfThis));
  const Held<DeleveHighscore> depths = player.highscores->GetDelveHighscoreForMode(gameMode.mode, hero);
  // A hero who has no record in this mode yet shows a depth of 0.
  return games + RunSetUp::BestText(" " + TextUtility::GetIconForText(TextUtility::TextIcon::depth) +
                                    std::to_string(depths ? depths->best : 0));
}

// The summit of the ascension shows on everything the hero has.
void HeroSelectionMenuSlotController::ShowAsChampion() {
  ascensionUI->SetActive(true);
  highscoreText->SetColor(TextUtility::HexToColor("#E8C780"));
  for (const Ref<Card>& card : {heroCharCard, spellCard})
    card->cardUI->cardBg->SetMaterial(card->cardUI->goldMat->Copy());
}
