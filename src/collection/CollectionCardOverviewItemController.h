#pragma once
#include "collection/CollectionOverviewItemController.h"
#include "playerdata/CardCollectionPackData.h"

class Card;
class Image;

// A place for one spell: the card, or what it would look like and a lock.
class CollectionCardOverviewCardItem : public Component {
 public:
  FIELDS(CollectionCardOverviewCardItem)
  FIELD(Ref<SceneObject>, lockIcon);
  FIELD(Ref<Image>, print);
  FIELD(Ref<Card>, card);
  void Setup(CardAbility::CardName spell, bool isOwned);
};

// A pack of five spells in the album.
class CollectionCardOverviewItemController : public CollectionOverviewItemController {
 public:
  FIELDS(CollectionCardOverviewItemController, CollectionOverviewItemController)
  Held<CardCollectionPackData> cardCollectionPack;
  FIELD(List<Ref<CollectionCardOverviewCardItem>>, collectionCardHolders);

  void Setup(Held<CardCollectionPackData> pack);
  void HandleOnMenuCardVariantChanged();
  void Select() override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};
