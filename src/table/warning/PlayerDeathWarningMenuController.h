#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Button;
class Image;
class Text;

// Asks whether a deadly move shall be made all the same. Its caller waits for `isDone` and reads
// `hasConfirmed`.
class PlayerDeathWarningMenuController : public Component {
 public:
  bool hasConfirmed = false;
  bool isDone = false;
  Ref<Button> confirmButton, cancleButton;
  Ref<Text> descText;
  Template deathWarningImagePrefab;
  Ref<Image> deathWarningImage;

  void Display(bool spellCheckHasUncertainOutcome);
  Co CoDisplay();
  void Close();
  void Cancle();
  FIELDS(PlayerDeathWarningMenuController)

 protected:
  void OnStarted() override;

 private:
  void Answer(bool confirmed);
};
