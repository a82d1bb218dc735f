#pragma once
#include "app/Reveal.h"

// Offers more room in Vevozo for an advertisement, over the table. Whoever shows it waits until it is done; a
// tap beside the button declines.
class BoostVevozoMenuController : public Reveal {
 public:
  Ref<Image> vevozoTextBg;
  Ref<SceneObject> AnchorCenter, VevozoUI;
  Ref<Text> vevozoText, confirmButtonText;
  Ref<Button> confirmButton;

  void Display();
  void Confirm();
  void Close();
  void Open() override { Close(); }
  FIELDS(BoostVevozoMenuController)

 private:
  void Setup();
  void CreateParticle(Vector3 position);
  void Reward();
  Co CoOpen();
  Co CoShowAd();
  Co CoEnd(bool wasConfirm);
  bool isAnswered = false;  // the first answer counts
};
