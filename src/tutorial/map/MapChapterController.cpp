/*
 * Shows one chapter of the map from its record and begins it when its button or pack is tapped.
 * UpdateUI draws the common state first and then lets the spell and hero chapters overwrite parts
 * of it. A lesson leads to the game scene, while a pack opens a reveal on the map; once that is
 * opened, Complete changes the records, saves them, redraws the chapters concerned and moves the
 * map on.
 */
#include "tutorial/map/MapChapterController.h"

#include "app/LoadManager.h"
#include "gamedata/Names.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/HeroUnlockMenuController.h"
#include "table/board/Card.h"
#include "table/cards/HeroViews.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "tutorial/Tours.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/map/MapController.h"

DESCRIBE(MapChapterController)

namespace {

constexpr float faded = 0.2f;

// Chapters without one are small stops between two packs: a game with the new spell.
const std::pair<int, const char*> titles[] = {
    {0, "tutorial.introduction.title"}, {1, "tutorial.cardtypes.title"},
    {2, "tutorial.basiccombat.title"},  {3, "tutorial.lanes.title"},
    {4, "tutorial.actionpoints.title"}, {5, "tutorial.advancedcombat.title"},
    {6, "tutorial.selling.title"},      {7, "tutorial.advancedcombatwithscore.title"},
    {9, "tutorial.spells.title"},       {17, "tutorial.advancedcombatwithspell.title"},
    {18, "tutorial.vevozo.title"},      {20, "tutorial.herocombat.title"}};

// Looks the number up one by one, as the numbers have gaps: 10 and 11, for example, aren't listed.
// Spell chapters don't get here, since UpdateUI leaves before it asks for a title.
std::string TitleOf(int chapter) {
  for (const auto& [index, term] : titles)
    if (index == chapter) return Localization::Get(term);
  return "";
}

const List<Held<TutorialChapterData>>& Chapters() { return Records().tutorialData->tutorialChapterData; }

}  // namespace

void MapChapterController::OnCreated() {
  Button->onClick.Join(this, [this] { StartChapter(); });
  // The carved copy follows every change of the text, so the methods below set buttonText alone.
  buttonText->onTextChanged.Join(this, [this] { carvedText->SetText(buttonText->GetText()); });
  if (!pack) return;
  // The member Button hides the class of the same name, so the class needs its leading colons.
  if (const Ref<::Button> tapped = pack->Get<::Button>()) tapped->onClick.Join(this, [this] { OpenPack(); });
}

void MapChapterController::Setup(Held<TutorialChapterData> record) {
  tutorialChapterData = std::move(record);
  UpdateUI();
}

// ---------------------------------------------------------------- what it shows

void MapChapterController::ToggleAvailable(bool isAvailable) {
  ButtonImage->SetSprite(mapAtlas.Find(isAvailable ? "mapButtonOverworld" : "mapButtonOverworldInactive"));
  buttonText->SetAlpha(isAvailable ? 1 : faded);
  if (sign) sign->SetAlpha(isAvailable ? 1 : faded);
  Button->SetInteractable(isAvailable);
}

void MapChapterController::ToggleBannerIcon() {
  Log("Set banner icon");
  // Completed is asked first: a finished chapter is usually still available and would otherwise
  // show the wrong icon.
  mapBannerIcon->SetSprite(mapAtlas.Find(tutorialChapterData->isCompleted   ? "mapIconComplete"
                                         : tutorialChapterData->isAvailable ? "mapIconAvailable"
                                                                            : "mapLockIcon"));
  mapBannerIcon->SetNativeSize();
  mapBannerIcon->object->SetLocalScale(0.8f);
}

// ToggleAvailable has to come first, because it sets the opacity and the button afresh. The later
// steps only take away from that, such as fading the text of a finished chapter. The hero chapter
// comes last, so that its claim text replaces the title.
void MapChapterController::UpdateUI() {
  ToggleAvailable(tutorialChapterData->isAvailable);
  ToggleBannerIcon();
  if (HoldsSpell()) return ShowSpellChapter();
  if (tutorialChapterData->isCompleted) buttonText->SetAlpha(faded);
  buttonText->SetText(TitleOf(tutorialChapterData->index));
  if (tutorialChapterData->index == heroChapter) ShowHeroChapter();
}

// An unclaimed pack keeps the button as ToggleAvailable left it, so a locked one stays locked. A
// claimed one is switched off here although its record is available: unlike a lesson, it can't be
// begun again.
void MapChapterController::ShowClaim() {
  const bool isClaimed = tutorialChapterData->isCompleted;
  buttonText->SetText(Localization::Get(isClaimed ? "button.complete" : "button.claim"));
  pack->SetActive(!isClaimed);
  if (!isClaimed) return;
  buttonText->SetAlpha(faded);
  Button->SetInteractable(false);
  ButtonImage->SetSprite(mapAtlas.Find("mapButtonOverworldInactive"));
}

void MapChapterController::ShowSpell(SpellName spell) {
  card->Setup(New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
              false);
}

void MapChapterController::ShowSpellChapter() {
  const bool isClaimed = tutorialChapterData->isCompleted;
  ShowClaim();
  card->object->SetActive(isClaimed);
  // Has to come before the description below, which is read from the card's own data.
  if (isClaimed) ShowSpell(Spell());
  cardDescText->SetAlign(isClaimed ? Text::Align::Left : Text::Align::Center);
  cardDescText->SetText(isClaimed ? TextUtility::GetCardAbilityDescWithoutName(card->cardData->cardAbility)
                                  : "???");
}

// The spell, the item and the names are filled in whether claimed or not; the claim decides merely
// what is visible.
void MapChapterController::ShowHeroChapter() {
  const bool isClaimed = tutorialChapterData->isCompleted;
  ShowClaim();
  ShowSpell(SpellName::Blades);
  inventoryItem->Setup(GameDataManager::Instance->GetInventoryItemDataFromName(ItemName::Whetstone));
  itemText->SetText(Localization::Get(NameOf(ItemName::Whetstone) + ".name"));
  heroNameText->SetText(NameOfHero(HeroName::Froggo));
  itemIcon->object->SetActive(!isClaimed);
  inventoryItem->object->SetActive(isClaimed);
  itemText->object->SetActive(isClaimed);
}

// ---------------------------------------------------------------- what it begins

SpellName MapChapterController::Spell() const {
  // The two lists run in parallel: chapter 12 is at position 2 of unlockChapterIndexes, and
  // position 2 of abilityCardNames is Morph. Ask only when HoldsSpell is true, and change both
  // lists together.
  return abilityCardNames[unlockChapterIndexes.IndexOf(tutorialChapterData->index)];
}

void MapChapterController::StartChapter() {
  // While a reveal is running, a second tap must not open another one and complete the chapter
  // twice.
  if (IsRunning(opening)) return;
  if (HoldsSpell()) {
    opening = Start(this, CoOpenPack());
  } else if (tutorialChapterData->index == heroChapter) {
    opening = Start(this, CoOpenHero());
  } else {
    // The position is read from the scroll and the chapter chosen before the scene changes, as the
    // map goes with it.
    mapController->KeepPosition();
    TutorialManager::Instance->ChooseChapter(tutorialChapterData->index);
    LoadManager::Instance->LoadScene("GameScene", 350);
  }
}

void MapChapterController::OpenPack() {
  // The pack has a tap of its own, so it asks the button whether the chapter is locked or already
  // claimed.
  if (Button->IsInteractable()) StartChapter();
}

// With the chapters up to `next`, which can be played from now on: one save holds it all.
void MapChapterController::Complete(int next) {
  const int index = tutorialChapterData->index;
  tutorialChapterData->isCompleted = true;
  // Chapters strictly between the two count as done, so an optional game doesn't hold up the map.
  // From pack 10 with next 12, chapter 11 becomes available and completed, and 12 available. With
  // next 9 after pack 8 the loop doesn't run.
  for (int between = index + 1; between < next && between < Chapters().Count(); ++between)
    Chapters()[between]->isAvailable = Chapters()[between]->isCompleted = true;
  if (next < Chapters().Count()) Chapters()[next]->isAvailable = true;
  Player().Save();
  // Redraws from this chapter up to next, since these are the records that may have changed.
  for (int shown = index; shown <= next && shown < Chapters().Count(); ++shown)
    mapController->chapters[shown]->Setup(Chapters()[shown]);
  mapController->GoTo(next);
}

// Each pack but the first and the last also opens the game with its spell, which nobody has to play.
Co MapChapterController::CoOpenPack() {
  const Held<CardUnlockMenuController> reveal = Create<CardUnlockMenuController>(CardUnlockMenuPrefab);
  reveal->Display(Spell());
  co_await Until([reveal] { return reveal->isOpened || !reveal; });
  const int index = tutorialChapterData->index;
  const bool isFirstOrLast = index == unlockChapterIndexes.First() || index == unlockChapterIndexes.Last();
  Complete(index + (isFirstOrLast ? 1 : 2));
}

// The chapter is completed as soon as the reveal is opened, but the tour goes on only when the
// reveal is done. The lesson is asked for again after the waits, because the map can also be used
// without the tour.
Co MapChapterController::CoOpenHero() {
  if (CurrentLesson<HeroState>()) TutorialManager::Instance->ClearUI();
  const Held<HeroUnlockMenuController> reveal = Create<HeroUnlockMenuController>(HeroUnlockMenuPrefab);
  reveal->Display(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo));
  co_await Until([reveal] { return reveal->isOpened || !reveal; });
  Complete(heroChapter + 1);
  co_await Until([reveal] { return reveal->isDone || !reveal; });
  if (CurrentLesson<HeroState>()) CurrentTutorialState()->GoOn();
}
