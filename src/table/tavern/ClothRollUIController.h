#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// The roll at the far end of the cloth under the lanes. It comes nearer the more far places are closed in all
// lanes; cloth and lanes end where it lies.
class ClothRollUIController : public Component {
 public:
  FIELDS(ClothRollUIController)
  FIELD(List<Ref<Image>>, laneBgs);
  FIELD(Ref<Image>, clothBg);
  FIELD(Ref<Image>, anim0, anim1, anim2);  // the roll: thick, medium, thin
  // for 0 to 3 closed places
  FIELD(List<float>, heightForLaneBg){626, 546, 466, 386};
  FIELD(List<float>, heightForClothBg){792, 710, 640, 559};
  FIELD(List<float>, heightForRollAnim){210, 145, 70, 0};
  int lastBlockOffset = -1;

  void SetRollAnimToOffset(int lowestCommonBlockOffset);

 private:
  void Roll(float closed);
  float rolled = 0;  // closed places as they are seen, also while it rolls
};
