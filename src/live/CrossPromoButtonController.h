#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class CrossPromoUIController;
class Image;

// The heart in the main menu: it opens the list of our other games. It waits until the lessons are done.
class CrossPromoButtonController : public Component {
 public:
  FIELDS(CrossPromoButtonController)
  Template CrossPromoUIPrefab{"CrossPromoUI"};
  FIELD(Ref<Image>, heartIcon);                        // spare
  Ref<CrossPromoUIController> crossPromoUIController;  // the panel opened last

  void Toggle(bool isVisible);

 protected:
  void OnStarted() override;
};
