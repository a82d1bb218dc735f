#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/CustomCardSetData.h"

class Button;
class Card;
class Text;

// A place for one picture of a set: the monster that wears it, or a cover.
class CustomCardHolderController : public Component {
 public:
  FIELDS(CustomCardHolderController)
  FIELD(Ref<SceneObject>, pack);
  FIELD(Ref<Card>, card);
  void Setup(const Held<CustomCardData>& art);
};

// One set of card art: its name and painter, its pictures, and whether it is in play.
class CustomCardMenuItemController : public Component {
 public:
  FIELDS(CustomCardMenuItemController)
  FIELD(List<Ref<CustomCardHolderController>>, customCardHolders);
  FIELD(Ref<Text>, setNameText, creditsText, progressText, buttonText);
  FIELD(Ref<SceneObject>, progressBar, full);  // lies under a set that is complete
  FIELD(Ref<Button>, button);
  Held<CustomCardSetData> customCardSetData;

  void Setup(Held<CustomCardSetData> customCardSetData);
  void SwitchCustomCardState();
  void ToggleCustomCardState(bool isActive);  // the next save keeps it
};
