/*
 * Lets the player pick a difficulty with a slider and starts the run with it. `Display` begins at
 * the difficulty stored for this mode and hero, each slider move refreshes the texts and the lock,
 * and `Play` stores the choice before loading. The hero comes from the player's game state, which
 * must therefore be set up before this menu opens.
 */
#include "runsetup/DifficultyMenuController.h"

#include "app/FMODAudioManager.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Slider.h"
#include "playerdata/Player.h"
#include "runsetup/RunSetUp.h"

DESCRIBE(DifficultyMenuController)

namespace {
HeroData::HeroName Hero() { return Player().gameState->heroData->heroName; }
}  // namespace

void DifficultyMenuController::Display(Held<GameMode> mode) {
  gameMode = std::move(mode);
  slider->onChanged.Join(this, [this](float) { OnSliderScrolled(); });
  playButton->onClick.Join(this, [this] { Play(); });

  slider->SetValue(float(Player().GetModeDifficulty(gameMode->mode, Hero())));
  difficutly = slider->Value();  // 1 to 10, whatever a damaged save says
  const int played = int(difficutly);
  UpdateHeadlineText(played);
  difficultyText->SetText(std::to_string(played));
  lockIcon->SetActive(false);
  Open("DifficultyMenu");
}

void DifficultyMenuController::UpdateHeadlineText(int difficulty) {
  headlineText->SetText(Format("{0}<br><size=120%>{1} / 10</size>",
                               {Localization::Get("difficultymenu.headline"), std::to_string(difficulty)}));
}

void DifficultyMenuController::OnSliderScrolled() {
  PlaySound(FMODAudioManager::FMODSoundEvent::SliderMove);
  difficutly = slider->Value();
  const int difficulty = int(difficutly);
  UpdateHeadlineText(difficulty);
  difficultyText->SetText(std::to_string(difficulty));
  // Difficulty 1 is open to everyone without asking the player's data; from 2 on it must be
  // unlocked for this mode and hero.
  const bool isPlayable =
      difficulty < 2 || Player().CheckIfDifficultyIsUnlockedForMode(gameMode, Hero(), difficulty);
  playButton->SetInteractable(isPlayable);
  playButtonText->SetActive(isPlayable);
  lockIcon->SetActive(!isPlayable);
}

void DifficultyMenuController::Play() {
  const int difficulty = int(difficutly);
  // Both writes come before the load, so the run finds its difficulty and the next visit starts
  // from it.
  Player().gameState->difficulty = difficulty;
  Player().UpdateModeDifficulty(gameMode->mode, Hero(), difficulty);
  RunSetUp::LoadRun();
}
