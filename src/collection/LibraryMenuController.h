#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"

class Button;
class Image;
class ScrollView;
class Text;

// Everything the player has met: spells, items, stickers or bosses, one kind at a time, with what each does.
// What he hasn't met yet isn't listed, but counted.
class LibraryMenuController : public Menu {
 public:
  FIELDS(LibraryMenuController, Menu)
  ENUM(LibraryType, spell, item, sticker, boss)

  FIELD(Ref<Text>, headlineText, progressText, emptyText);
  FIELD(Ref<SceneObject>, progressBar);
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Button>, backButton, nextButton);
  FIELD(List<Ref<Image>>, typeIcons);  // one for each kind, in their order; a tap chooses it
  LibraryType currentLibraryType = LibraryType::spell;
  int selectionIndex = 0;
  Template cardRow{"LibraryCardItem"}, itemRow{"LibraryItemItem"}, stickerRow{"LibraryStickerItem"},
      rest{"LibraryRest"};

  void Display() override;
  void DisplayLibraryOfType(LibraryType typeToDisplay);
  void Toggle(int dir);  // so many kinds on, round and round
  void ToggleCategory(int index);

 private:
  void UpdateNavigationUI();
  void UpdateProgressBar(int progress, int total);
  void ShowSpells();
  void ShowItems();
  void ShowStickers();
  void ShowBosses();
};
