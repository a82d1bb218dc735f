#pragma once
#include "app/Reveal.h"

// Offers more room in Vevozo for an advertisement, over the table. A tap beside the button declines.
class BoostVevozoMenuController : public Reveal {
 public:
  FIELDS(BoostVevozoMenuController, Reveal)
  FIELD(Ref<Image>, vevozoTextBg);
  FIELD(Ref<SceneObject>, AnchorCenter, VevozoUI);
  FIELD(Ref<Text>, vevozoText, confirmButtonText);
  FIELD(Ref<Button>, confirmButton);

  void Display();
  void Confirm();
  void Close();
  void Open() override { Close(); }

 private:
  void Setup();
  void CreateParticle(Vector3 position);
  void Reward();
  Co CoOpen();
  Co CoShowAd();
  Co CoEnd(bool wasConfirm);
  bool isAnswered = false;  // the first answer counts
};
