/*
 * Keeps the list of marks on the menus' buttons and runs the checks that follow the start. Adding
 * and removing both build a mark, compare it with the stored ones by the fields that matter for
 * its type, save, and raise the event that tells listeners to look again. The coroutines fetch the
 * current date, mark the shop when its period is new, and make up for achievements already earned.
 */
#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/NotificationEvents.h"
#include "playerdata/PersistentDataManager.h"
#include "playerdata/ShopOffers.h"

// The marks on the menus' buttons, and what is looked after once the start is over.

using Type = MenuNotificationData::MenuNotificationType;

namespace {

// Spells and packs have a mark each; of the other types there is one.
bool IsSameMark(const MenuNotificationData& a, const MenuNotificationData& b) {
  if (a.menuNotificationType != b.menuNotificationType) return false;
  // Two `bonusItem` marks for itemPack1 and itemPack2 are different and can both stand in the
  // list, while a second `shop` mark equals the first.
  switch (a.menuNotificationType) {
    case Type::variantSpell:
      return a.spellName == b.spellName;
    case Type::bonusSpell:
      return a.cardCollectionPackName == b.cardCollectionPackName;
    case Type::bonusItem:
      return a.itemCollectionPackName == b.itemCollectionPackName;
    default:
      return true;
  }
}

// With the field that tells marks of its type apart, and no other.
Held<MenuNotificationData> MakeMark(Type type, CardAbility::CardName spell,
                                    CardCollectionPackData::CardCollectionPackName cardPack,
                                    ItemCollectionPackData::ItemCollectionPackName itemPack) {
  const Held<MenuNotificationData> mark = New<MenuNotificationData>();
  mark->menuNotificationType = type;
  if (type == Type::variantSpell) mark->spellName = spell;
  if (type == Type::bonusSpell) mark->cardCollectionPackName = cardPack;
  if (type == Type::bonusItem) mark->itemCollectionPackName = itemPack;
  return mark;
}

}  // namespace

void PersistentDataManager::AddMenuNotification(Type menuNotificationType, CardName spellName,
                                                CardPackName cardCollectionPackName,
                                                ItemPackName itemCollectionPackName) {
  // Thrown before anything has changed. Removing is milder: an unnamed type removes nothing there,
  // but still saves and raises the event.
  if (!IsNamed(menuNotificationType)) throw std::out_of_range("menuNotificationType");
  const Held<MenuNotificationData> mark =
      MakeMark(menuNotificationType, spellName, cardCollectionPackName, itemCollectionPackName);
  List<Held<MenuNotificationData>>& marks = generalSaveData->menuNotificationData;
  // A mark that is already there isn't added twice, yet the save and the event follow all the
  // same.
  if (!marks.Any([&](const Held<MenuNotificationData>& other) { return IsSameMark(*other, *mark); }))
    marks.Add(mark);
  Save();
  NotificationEvents::OnMenuNotificationUpdated.Raise();
}

void PersistentDataManager::RemoveMenuNotification(Type menuNotificationType, CardName spellName,
                                                   CardPackName cardCollectionPackName,
                                                   ItemPackName itemCollectionPackName) {
  const Held<MenuNotificationData> mark =
      MakeMark(menuNotificationType, spellName, cardCollectionPackName, itemCollectionPackName);
  if (IsNamed(menuNotificationType))
    generalSaveData->menuNotificationData.RemoveAll(
        [&](const Held<MenuNotificationData>& other) { return IsSameMark(*other, *mark); });
  Save();
  NotificationEvents::OnMenuNotificationUpdated.Raise();
}

// ---------------------------------------------------------------- after the start

bool PersistentDataManager::TryParseSavedDate(const std::string& s, DateTime& dt) {
  // Blanks around the date are cut off. With two blanks, ten characters and one more blank, `from`
  // is 2 and `to` is 11, which gives a length of 10. A text of blanks alone has no `from` and
  // fails.
  const size_t from = s.find_first_not_of(" \t\r\n"), to = s.find_last_not_of(" \t\r\n");
  dt = DateTime();
  // Parsed into a value of its own, so that after a failure `dt` is a plain default and never half
  // a result.
  DateTime utc;
  if (from == std::string::npos || !DateTime::ParseUtc(s.substr(from, to - from + 1), utc)) return false;
  dt = utc;
  return true;
}

Co PersistentDataManager::CoCheckShopNotification() {
  if (!generalSaveData->hasShownTutorialIntroduction) co_return;
  // Has to finish first, since both calls below work with `currentDate`.
  co_await CoRequestCurrentDate();
  ShopOffers::MendPeriod(currentDate);
  if (!ShopOffers::IsNewPeriod(currentDate)) co_return;
  AddMenuNotification(Type::shop);
  const std::string& saved = generalSaveData->shopRefreshDateString;
  DateTime refreshed;
  const bool isReadable = TryParseSavedDate(saved, refreshed);
  // A blank text is left as it is; only one that holds something unreadable is replaced below.
  if (isReadable || saved.find_first_not_of(" \t\r\n") == std::string::npos) co_return;
  // `saved` refers to the field itself, so the old text must be logged before the next line
  // overwrites it.
  LogError("Invalid shopRefreshDateString '" + saved + "'. Resetting.");
  generalSaveData->shopRefreshDateString = currentDate.ToUtc().UtcText();
  Save();
}

// Managers that only read the date find one after this.
Co PersistentDataManager::CoCheckForVevozoCooldown() { co_await CoRequestCurrentDate(); }

// What an older version didn't count yet.
Co PersistentDataManager::CoCheckAchievements() {
  co_await Scenes::CoWaitFor("MainScene");
  unlocks->CheckItemUnlockProgression();
  unlocks->CheckSpellUnlockProgression();
  // The same checks that a won run and a new score make, here for records that already meet them
  // when the game starts.
  CheckHeroProgression();
  CheckForAllGameModesCompleted();
}
