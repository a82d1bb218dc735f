/*
 * Shows what the player has met, one kind at a time: spells, items, stickers or bosses. The arrows
 * and the icons set selectionIndex and lead to DisplayLibraryOfType, which clears the list and
 * calls the Show method of that kind. That method adds its rows and ends with UpdateProgressBar.
 * The index is cast to LibraryType and back to pick an icon, so typeIcons must stand in the order
 * of the enum.
 */
#include "collection/LibraryMenuController.h"

#include <stdexcept>

#include "app/FMODAudioManager.h"
#include "collection/LibraryRows.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/SortRecords.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Unlocks.h"
#include "table/run/RunAccess.h"
#include "widgets/Completion.h"
#include "widgets/Jolt.h"

DESCRIBE(LibraryMenuController)

void LibraryMenuController::Display() {
  backButton->onClick.Join(this, [this] { Toggle(-1); });
  nextButton->onClick.Join(this, [this] { Toggle(1); });
  for (int i = 0; i < typeIcons.Count(); ++i)
    typeIcons[i]->Get<Button>()->onClick.Join(this, [this, i] { ToggleCategory(i); });
  DisplayLibraryOfType(LibraryType::spell);
  Open("LibraryMenu");
}

// ---------------------------------------------------------------- from one kind to the next

void LibraryMenuController::Toggle(int dir) {
  const int last = ValuesOf<LibraryType>().Count() - 1;
  selectionIndex += dir;
  // Steps past either end wrap around. With four kinds last is 3, so 3 + 1 = 4 becomes 0 and 0 - 1
  // = -1 becomes 3.
  selectionIndex = selectionIndex > last ? 0 : selectionIndex < 0 ? last : selectionIndex;
  DisplayLibraryOfType(LibraryType(selectionIndex));
}

void LibraryMenuController::ToggleCategory(int index) {
  // Without this, a tap on the icon already chosen would rebuild the list and play its sound
  // again.
  if (index == selectionIndex) return;
  selectionIndex = index;
  DisplayLibraryOfType(LibraryType(index));
}

void LibraryMenuController::UpdateNavigationUI() {
  for (const Ref<Image>& icon : typeIcons) icon->SetAlpha(0.2f);
  const Ref<Image> chosen = typeIcons[int(currentLibraryType)];
  chosen->SetAlpha(1);
  Jolt(chosen->object, 0.2f, 0.3f);
}

void LibraryMenuController::UpdateProgressBar(int progress, int total) {
  emptyText->object->SetActive(progress == 0);
  // This goes into the same list as the rows, so the method has to be called after they are made
  // for it to come last. It is left out both when nothing was met and when nothing is missing.
  if (progress > 0 && progress < total) Create(rest, scrollUI->content);
  ShowRibbon(headlineText, progress == total);
  progressText->SetText(CompletionText(progress, total));
  // A quick change of kind can find the last tween still running, and two of them would pull the
  // bar to different sizes.
  StopTweens(progressBar);
  // The casts keep the fraction: 3 of 10 gives 0.3, where whole numbers would give 0. The total is
  // the divisor and must not be zero.
  TweenSize(progressBar, BarSize(progressBar, float(progress) / float(total)), 0.3f)->SetEase(Ease::OutSine);
}

void LibraryMenuController::DisplayLibraryOfType(LibraryType typeToDisplay) {
  currentLibraryType = typeToDisplay;
  headlineText->SetText(Localization::Get("libraryheadline." + NameOf(typeToDisplay)));
  UpdateNavigationUI();
  DestroyChildren(scrollUI->content);
  scrollUI->SetPosition(0);
  switch (typeToDisplay) {
    case LibraryType::spell:
      PlaySound(SoundName::SpellCardMenuSelect);
      ShowSpells();
      break;
    case LibraryType::item:
      PlaySound(SoundName::EquipmentItemMenuSelect);
      ShowItems();
      break;
    case LibraryType::sticker:
      PlaySound(SoundName::CardStickerMenuSelect);
      ShowStickers();
      break;
    case LibraryType::boss:
      PlaySound(SoundName::BossCardMenuSelect);
      ShowBosses();
      break;
    default:
      throw std::out_of_range("typeToDisplay");
  }
}

// ---------------------------------------------------------------- what was met

namespace {

template <class T>
bool IsFinished(const Held<T>& record) {
  return !record->isBeta;
}

// Those of a table that were met, by name.
template <class T, class Name>
List<Held<T>> Met(const List<Held<T>>& all, const List<Held<T>>& discovered, Name T::*name) {
  return SortedByName(all.Where([&](const Held<T>& one) {
    return discovered.Any([&](const Held<T>& met) { return (*met).*name == (*one).*name; });
  }),
                      name);
}

}  // namespace

void LibraryMenuController::ShowSpells() {
  const auto all = GameDataManager::Instance->cardAbilityDataBase.Where(IsFinished<CardAbility>);
  const auto met = Met(all, PlayerUnlocks().discoveredCardAbilities, &CardAbility::cardName);
  for (const Held<CardAbility>& spell : met)
    Create<LibraryCardItemController>(cardRow, scrollUI->content)
        ->Setup(New<CardData>(CardClass::spell, spell));
  UpdateProgressBar(met.Count(), all.Count());
}

void LibraryMenuController::ShowItems() {
  // The entry named none must stay out of the total, or the collection would ask for one item too
  // many.
  const auto all = GameDataManager::Instance->itemDataBase.Where([](const Held<InventoryItemData>& item) {
    return IsFinished(item) && item->inventoryItemName != ItemName::none;
  });
  const auto met = Met(all, PlayerUnlocks().discoveredItems, &InventoryItemData::inventoryItemName);
  for (const Held<InventoryItemData>& item : met)
    Create<LibraryItemItemController>(itemRow, scrollUI->content)->Setup(item);
  UpdateProgressBar(met.Count(), all.Count());
}

void LibraryMenuController::ShowStickers() {
  // What is filtered out here is missing from the rows and from the total alike, so it does not
  // stand in the way of completion.
  const auto all = GameDataManager::Instance->stickerDataBase.Where([](const Held<StickerData>& sticker) {
    return IsFinished(sticker) && sticker->stickerType != StickerData::StickerType::boss &&
           sticker->stickerName != StickerName::WhenMovedIncreaseValue;
  });
  const auto met = Met(all, PlayerUnlocks().discoveredStickers, &StickerData::stickerName);
  for (const Held<StickerData>& sticker : met)
    Create<LibraryStickerItemController>(stickerRow, scrollUI->content)->Setup(sticker);
  UpdateProgressBar(met.Count(), all.Count());
}

// The barkeeper has five values and is one boss.
void LibraryMenuController::ShowBosses() {
  const List<BossType> all = AllBosses();
  const List<BossType>& discovered = PlayerUnlocks().discoveredCardBossTypes;
  // Meeting the barkeeper in any of his values counts for the one listed here. Contains alone
  // would miss him if the player had met him under another value.
  const auto met = all.Where([&](BossType boss) {
    return IsBarkeeper(boss) ? discovered.Any(IsBarkeeper) : discovered.Contains(boss);
  });
  for (const BossType boss : met) {
    // A boss is shown as a monster card made just for this row, with the same row template as a
    // spell. Where no sticker is found for the boss, the card goes without one.
    const Held<CardData> data = New<CardData>(CardClass::monster, 0);
    data->cardBossType = boss;
    if (const Held<StickerData> sticker = GameDataManager::Instance->GetStickerOfBoss(boss))
      data->AddSticker(sticker);
    Create<LibraryCardItemController>(cardRow, scrollUI->content)->Setup(data);
  }
  UpdateProgressBar(met.Count(), all.Count());
}
