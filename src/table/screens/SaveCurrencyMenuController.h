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
  FIELDS(SaveCurrencyMenuController)
  FIELD(Ref<Image>, overlay, shine, unlockTextBg);
  FIELD(Ref<Card>, chestCard);
  FIELD(Ref<SceneObject>, AnchorCenter, tapTextRect);
  FIELD(Ref<Text>, descText, confirmButtonText);
  FIELD(Ref<Button>, confirmButton, tapButton);  // to secure it; to let it go
  FIELD(Vector3, scale){1.5f, 1.5f, 1.5f};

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

 private:
  void End(bool wasConfirm);
  bool isEnding = false;
};
