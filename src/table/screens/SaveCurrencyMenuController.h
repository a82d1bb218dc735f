#pragma once
#include "platform/base/Fields.h"
#include "table/screens/RunMenu.h"

class Button;
class Card;
class Image;
class Text;

// A run is lost with a chest in the backpack: the player may secure the chest or let it go. The run's end
// waits for `isDone` and reads `GameController::hasSavedChest`.
class SaveCurrencyMenuController : public RunMenu {
 public:
  Ref<Image> overlay, shine, unlockTextBg;
  Ref<Card> chestCard;
  Ref<SceneObject> AnchorCenter, tapTextRect;
  Ref<Text> descText, confirmButtonText;
  Ref<Button> confirmButton, tapButton;  // to secure it; to let it go
  Vector3 scale{1.5f, 1.5f, 1.5f};

  void Display() override;
  void Setup();
  void Confirm();
  void Close() override;
  Co CoOpen();
  Co CoEnd(bool wasConfirm);
  void DisplayShine();
  void SetupChestCard();
  void AnimateChestCard();
  void DisplayDescText();
  void CreateParticle(Vector3 position);
  FIELDS(SaveCurrencyMenuController)

 private:
  void End(bool wasConfirm);
  bool isEnding = false;
};
