#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/CardCollectionPackData.h"

class Button;
class Card;
class CollectionMenuController;
class Image;
class MenuNotificationController;
class ScrollView;
class Text;

// An opened pack of spells: its five cards with what they do, and above them the way to the bonus card. Once
// that is there, how many looks of the five the player owns.
class CollectionDetailMenuCardUIController : public Component {
 public:
  FIELDS(CollectionDetailMenuCardUIController)
  FIELD(Ref<Text>, headlineText, bonusText, bonusProgressText, variantProgressText);
  FIELD(Ref<SceneObject>, bonusProgressBar, variantProgressBar);
  FIELD(Ref<SceneObject>, bonusProgressBarBg);  // spare
  FIELD(Ref<SceneObject>, progressUI, descUI);  // before and after the bonus has come
  FIELD(Ref<Image>, bonusPack);
  FIELD(Ref<Button>, unlockButton);
  FIELD(Ref<MenuNotificationController>, menuNotification);
  FIELD(Ref<ScrollView>, scrollUI);
  Held<CardCollectionPackData> cardCollectionPackData;
  Ref<CollectionMenuController> collectionMenuController;
  List<Ref<Card>> displayCards;
  Template cardRow{"CollectionCardDetailviewItem"}, cardUnlockMenu{"PackUnlockMenu"};

  void Display(Held<CardCollectionPackData> pack, Ref<CollectionMenuController> collectionMenu);
  void UnlockBonus();
  void HandleOnMenuCardVariantChanged();

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void RemoveNews();
  void ShowWayToBonus();
  void ShowVariants();
  void ShowCards();
  Co CoUnlockBonus();
};
