#pragma once
#include "collection/CollectionOverviewItemController.h"
#include "playerdata/CardCollectionPackData.h"

class Card;
class Image;

// A place for one spell: the card, or what it would look like and a lock.
class CollectionCardOverviewCardItem : public Component {
 public:
  Ref<SceneObject> lockIcon;
  Ref<Image> print;
  Ref<Card> card;
  void Setup(CardAbility::CardName spell, bool isOwned);
  FIELDS(CollectionCardOverviewCardItem)
};

// A pack of five spells in the album.
class CollectionCardOverviewItemController : public CollectionOverviewItemController {
 public:
  Held<CardCollectionPackData> cardCollectionPack;
  List<Ref<CollectionCardOverviewCardItem>> collectionCardHolders;

  void Setup(Held<CardCollectionPackData> pack);
  void HandleOnMenuCardVariantChanged();
  void Select() override;
  FIELDS(CollectionCardOverviewItemController)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};
