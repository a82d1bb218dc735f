#pragma once
#include "app/Menu.h"
#include "gamedata/InventoryItemData.h"
#include "platform/drawing/Sprite.h"
#include "platform/scenes/Template.h"

class Image;
class ScrollView;
class Text;
struct DailyHighscore;

// A hero's spells and items: those of the player's own run, seen from the table, from a draft or from the
// loadouts; or those that somebody in the day's ranking played with.
class InventoryMenuController : public Menu {
 public:
  FIELDS(InventoryMenuController, Menu)
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<ScrollView>, scrollUI);
  Template ItemPrefab{"InventoryRow"}, InventoryItemPrefab{"InventoryItem"};
  FIELD(List<Ref<SceneObject>>, inventorySlots);
  FIELD(List<Ref<Image>>, inventorySlotIcons);
  FIELD(Atlas, gameAtlas);
  bool wasOpenedFromDraft = false;  // or from another menu: it says when play goes on
  bool wasOpenedFromDailyHighscore = false;
  bool givesPlayBack = true;  // the player might act when he opened it

  void Display(bool wasOpenedFromDraft);
  void Display(Held<DailyHighscore> dailyHighscore);
  void Close() override;
  void CheckLockedSlots();

 protected:
  void OnDestroyed() override;

 private:
  Co CoCloseWithDeck();
  void OpenWindow();
  void ShowItem(int slot, InventoryItemData::InventoryItemName item);
  void ShowSlots(bool areShown, const List<int>& openSlots);
};
