#pragma once
#include <string>

#include "app/Menu.h"
#include "platform/scenes/Template.h"
#include "playerdata/CardCollectionPackData.h"
#include "playerdata/ItemCollectionPackData.h"

class CollectionCardOverviewItemController;
class CollectionItemOverviewItemController;
class ScrollView;
class Text;

// The album: all packs of spells and items, with empty places for what the player lacks, and how much of all
// he has. A tap on a pack opens it in a menu of its own.
class CollectionMenuController : public Menu {
 public:
  FIELDS(CollectionMenuController, Menu)
  FIELD(Ref<Text>, headlineText, progressText);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg);
  FIELD(Ref<ScrollView>, scrollUI);
  Template headlineItem{"CollectionHeadlineItem"}, cardOverviewItem{"CollectionCardOverviewItem"},
      itemOverviewItem{"CollectionItemOverviewItem"}, detailMenu{"CollectionDetailMenu"};
  List<Ref<CollectionCardOverviewItemController>> collectionCardOverviewItems;
  List<Ref<CollectionItemOverviewItemController>> collectionItemOverviewItems;

  void Display() override;
  void Setup();
  void UpdateProgressBar();
  void OpenDetailMenu(Held<CardCollectionPackData> pack);
  void OpenDetailMenu(Held<ItemCollectionPackData> pack);
  void UpdateOverviewItem(const Held<CardCollectionPackData>& pack);  // its bonus has come
  void UpdateOverviewItem(const Held<ItemCollectionPackData>& pack);

 private:
  void AddHeadline(const char* term, const char* icon);
};
