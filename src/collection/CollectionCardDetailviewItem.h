#pragma once
#include "gamedata/CardAbility.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Button;
class Card;
class Image;
class Menu;
class MenuNotificationController;
class Text;

// A spell of an opened pack: what it does, how many of its looks the player owns, and the way to them. One
// that he lacks is still wrapped, with nothing but its name.
class CollectionCardDetailviewItem : public Component {
 public:
  FIELDS(CollectionCardDetailviewItem)
  FIELD(Ref<Card>, card);
  FIELD(Ref<Text>, descText, progressText);
  FIELD(Ref<Image>, cardPack);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg);
  FIELD(Ref<SceneObject>, where);  // one that he lacks can be found
  FIELD(Ref<Button>, openButton);
  FIELD(Ref<MenuNotificationController>, menuNotification);
  Ref<Menu> collectionDetailMenuController;
  Held<UnlockedSpellCardVariantData> unlockedSpellCardVariantData;  // absent for one that he lacks
  Template variantMenu{"CollectionCardVariantMenu"};

  void Setup(CardAbility::CardName spell, Held<UnlockedSpellCardVariantData> variants);
  void DisplayVariantMenu();
};
