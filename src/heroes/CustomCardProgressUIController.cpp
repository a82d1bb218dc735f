/*
 * Shows one hero's progress towards an own sword or shield and lets the player unlock it and
 * switch it on or off. Setup stores the hero, the progress record and the class, and the rest of
 * the panel reads those, so it has to run before either button is used. The unlocked and active
 * flags live in the progress record, not in the panel. After an unlock the panel runs Setup again
 * to change from the locked to the earned view.
 */
#include "heroes/CustomCardProgressUIController.h"

#include "collection/CollectionButtons.h"
#include "gamedata/ListExtensions.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "reveals/CardUnlockMenuController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "widgets/Completion.h"

DESCRIBE(CustomCardProgressTaskUIController)
DESCRIBE(CustomCardProgressUIController)

void CustomCardProgressTaskUIController::Setup(const HeroProgressionCardUnlockRequirementData& requirement,
                                               bool isCompleted) {
  // A requirement with a delve depth above 0 is shown by its depth, and any other by its
  // difficulty.
  const bool isDelve = requirement.delveDepth > 0;
  taskText->SetText(Localization::Get(NameOf(requirement.mode) + ".name") + ", " +
                    Localization::Get(isDelve ? "game.depth" : "game.difficulty") + " " +
                    std::to_string(isDelve ? requirement.delveDepth : requirement.difficutly));
  taskIcon->SetSprite(Sprite::Load(isCompleted ? "Menu/checkMarkIcon" : "Menu/lockIcon"));
}

void CustomCardProgressUIController::OnCreated() {
  // Joined here and not in Setup, because Setup runs again after an unlock and would join the
  // handlers a second time.
  unlockButton->onClick.Join(this, [this] { Unlock(); });
  activateButton->onClick.Join(this, [this] { ToggleCustomCardState(); });
}

// Returns a reference into the progress record, so that CoUnlock can assign through it. The class
// picks the field, and the record must be set.
bool& CustomCardProgressUIController::IsUnlocked() const {
  return IsSword() ? heroProgressionData->customSwordCardUnlocked
                   : heroProgressionData->customShieldCardUnlocked;
}
bool& CustomCardProgressUIController::IsActive() const {
  return IsSword() ? heroProgressionData->customSwordCardActive : heroProgressionData->customShieldCardActive;
}

void CustomCardProgressUIController::Setup(Held<HeroData> hero, Held<HeroProgressionData> progression,
                                           CardData::CardClass cardClass) {
  heroData = std::move(hero);
  heroProgressionData = std::move(progression);
  customCardClass = cardClass;
  progressHeadlineText->SetText(
      Localization::Get(IsSword() ? "heromenu.swordprogress" : "heromenu.shieldprogress"));
  heroCardHeadlineText->SetText(Localization::Get(IsSword() ? "heromenu.sword" : "heromenu.shield"));
  unlockButton->object->SetActive(!IsUnlocked());
  activateButton->object->SetActive(IsUnlocked());
  cardPack->SetActive(!IsUnlocked());
  card->object->SetActive(IsUnlocked());
  if (IsUnlocked())
    ShowCard();
  else
    LetPress(unlockButton, Player().CheckIfCustomCardCanBeUnlocked(heroData->heroName, customCardClass));
  ShowTasks();
}

void CustomCardProgressUIController::ShowCard() {
  // The card type is found by a name joined from the hero's name and the class: Knight with a
  // sword gives "KnightSword". CardType needs a value spelled just like that.
  const std::string picture = NameOf(heroData->heroName) + (IsSword() ? "Sword" : "Shield");
  card->Setup(New<CardData>(customCardClass, 0, EnumExtensions::ToEnum<CardData::CardType>(picture)), false);
  ToggleCustomCardStateTo(IsActive());
}

void CustomCardProgressUIController::ShowTasks() {
  const auto& requirements = IsSword() ? heroProgressionData->swordCardUnlockRequirementData
                                       : heroProgressionData->shieldCardUnlockRequirementData;
  int met = 0;
  // Requirements and task rows are paired by index, so taskUIs needs at least as many rows as
  // there are requirements. The list must not be empty either, as the share met is divided by its
  // count: 2 of 3 gives about 0.67.
  for (int i = 0; i < requirements.Count(); ++i) {
    const bool isMet = Player().CheckIfRequirementHasData(heroProgressionData->customCardUnlockProgressData,
                                                          requirements[i]);
    taskUIs[i]->Setup(*requirements[i], isMet);
    met += isMet;
  }
  ShowPercent(progressBarText, progressBar, float(met) / float(requirements.Count()));
}

// ---------------------------------------------------------------- once it is earned

void CustomCardProgressUIController::Unlock() {
  // Blocked at once, so that a second press can't start another reveal while the first one is
  // waiting.
  unlockButton->SetInteractable(false);
  Start(this, CoUnlock());
}

Co CustomCardProgressUIController::CoUnlock() {
  const Ref<CardUnlockMenuController> reveal = Create<CardUnlockMenuController>(cardUnlockMenu);
  reveal->Display(customCardClass, heroData);
  // Waits for the reveal to be opened, and also stops waiting when the reference is empty. Only
  // then is the card marked as unlocked and saved; whether it is active stays as it was.
  co_await Until([reveal] { return !reveal || reveal->isOpened; });
  IsUnlocked() = true;
  Player().Save();
  // Setup takes its arguments by value, so it gets copies of these fields before it moves them
  // back into the same fields.
  Setup(heroData, heroProgressionData, customCardClass);
}

void CustomCardProgressUIController::ToggleCustomCardState() { ToggleCustomCardStateTo(!IsActive()); }

void CustomCardProgressUIController::ToggleCustomCardStateTo(bool isActive) {
  IsActive() = isActive;
  ShowSwitch(activateButtonText, isActive);
  card->cardUI->ToggleCardOverlay(!isActive, 0.5f);
}
