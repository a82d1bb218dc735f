/*
 * Registers the collection, library and art menus as samples that can be opened on their own in
 * the main scene. The objects below are built when the program starts and hand over lambdas. When
 * a sample is run, its lambda first sets how much the player owns and then opens the menu, since
 * the menus show what is owned at that time. Most are registered through a helper that makes one
 * sample for each share of ownership, while a few use one fixed share.
 */
#include "collection/CollectionCardVariantItem.h"
#include "collection/CollectionCardVariantMenuController.h"
#include "collection/CollectionMenuController.h"
#include "collection/CustomCardMenuController.h"
#include "collection/LibraryMenuController.h"
#include "collection/LibraryRows.h"
#include "debug/CollectionOwner.h"
#include "debug/Sample.h"
#include "gamedata/Names.h"
#include "heroes/HeroDetailMenuController.h"
#include "mainmenu/MainController.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/TutorialData.h"
#include "table/board/Card.h"
#include "table/screens/CardDetailMenuController.h"

namespace {

// Looks the unlocks up at each use, so a lambda works on what the player owns after the share was
// set.
Unlocks& Owned() { return *Player().unlocks; }

// Each menu for the three players: who owns nothing yet, half, or all.
const struct {
  // An empty suffix leaves the plain name to the half owner: "LibraryMenu" beside
  // "LibraryMenu.nothing" and "LibraryMenu.all".
  const char* suffix;
  float share;
} owners[] = {{".nothing", 0}, {"", 0.5f}, {".all", 1}};

class ThreeSamples {
 public:
  // The lambda copies show and share because it runs long after the constructor's arguments are
  // gone.
  ThreeSamples(const std::string& name, const std::function<void()>& show) {
    for (const auto& [suffix, share] : owners)
      samples.Add(std::make_shared<Sample>(name + suffix, "MainScene", [show, share] {
        OwnShareOfCollection(share);
        show();
      }));
  }

 private:
  // Holds the samples for as long as this object lives.
  List<std::shared_ptr<Sample>> samples;
};

Ref<CollectionMenuController> OpenAlbum() {
  const auto album = Create<CollectionMenuController>("CollectionMenu");
  album->Display();
  return album;
}
void OpenLibrary(LibraryMenuController::LibraryType type) {
  const auto library = Create<LibraryMenuController>("LibraryMenu");
  library->Display();
  library->ToggleCategory(int(type));
}

const ThreeSamples album("CollectionMenu", [] { OpenAlbum(); });
const ThreeSamples albumsEnd("CollectionMenu.itempacks", [] { OpenAlbum()->scrollUI->SetPosition(1); });
// The album is opened before the pack is looked up: the object of a call is evaluated before its
// arguments.
const ThreeSamples spells("CollectionDetailMenu",
                          [] { OpenAlbum()->OpenDetailMenu(Owned().cardCollectionPacks[1]); });
const ThreeSamples items("CollectionDetailMenu.items",
                         [] { OpenAlbum()->OpenDetailMenu(Owned().itemCollectionPacks[1]); });
const ThreeSamples itemsWithBonus("CollectionDetailMenu.bonusitem",
                                  [] { OpenAlbum()->OpenDetailMenu(Owned().itemCollectionPacks[0]); });
// Index 3 needs at least four variants, which the fixed half share has to provide.
const Sample variants("CollectionCardVariantMenu", "MainScene", [] {
  OwnShareOfCollection(0.5f);
  Create<CollectionCardVariantMenuController>("CollectionCardVariantMenu")
      ->Display(Owned().unlockedSpellCardVariantData[3]->CardName);
});
const Sample variantsInARow("CollectionCardVariantItem", "MainScene", [] {
  OwnShareOfCollection(0.5f);
  Create<CollectionCardVariantItem>("CollectionCardVariantItem", MainController::Instance->menuUIAnchor)
      ->Setup(Owned().unlockedSpellCardVariantData[3]);
});
const ThreeSamples library("LibraryMenu", [] { OpenLibrary(LibraryMenuController::LibraryType::spell); });
// The library must be open on its spells first, because the card is taken from one of the items it
// shows.
const Sample cardFromLibrary("CardDetailMenu.library", "MainScene", [] {
  OwnShareOfCollection(1);
  OpenLibrary(LibraryMenuController::LibraryType::spell);
  Create<CardDetailMenuController>("CardDetailMenu")
      ->Display(FindComponent<LibraryCardItemController>()->card->cardData,
                UnlockedSpellCardVariantData::CardVariant::normal, CardData::CardType::none, false);
});
const ThreeSamples libraryItems("LibraryMenu.items",
                                [] { OpenLibrary(LibraryMenuController::LibraryType::item); });
const ThreeSamples libraryStickers("LibraryMenu.stickers",
                                   [] { OpenLibrary(LibraryMenuController::LibraryType::sticker); });
const ThreeSamples libraryBosses("LibraryMenu.bosses",
                                 [] { OpenLibrary(LibraryMenuController::LibraryType::boss); });
const ThreeSamples cardArt("CustomCardMenu", [] {
  // Set before Display, so that the menu opens with its tutorial already counted as shown.
  Records().tutorialData->hasShownCustomCardTutorial = true;
  Create<CustomCardMenuController>("CustomCardMenu")->Display();
});
const ThreeSamples heroArt("HeroDetailMenu.art", [] {
  const auto menu = Create<HeroDetailMenuController>("HeroDetailMenu");
  menu->Display(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo),
                Owned().ProgressionOf(HeroName::Froggo));
  menu->scrollUI->SetPosition(0.45f);
});

}  // namespace
