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
  FIELDS(PlayerDeathWarningMenuController)
  bool hasConfirmed = false;
  bool isDone = false;
  FIELD(Ref<Button>, confirmButton, cancleButton);
  FIELD(Ref<Text>, descText);
  FIELD(Template, deathWarningImagePrefab);
  Ref<Image> deathWarningImage;

  void Display(bool spellCheckHasUncertainOutcome);
  Co CoDisplay();
  void Close();
  void Cancle();

 protected:
  void OnStarted() override;

 private:
  void Answer(bool confirmed);
};
