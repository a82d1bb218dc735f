#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Material.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;
class Particles;
class Text;

// The head of a result menu: the mode's coin rises among blades under a banner. When the run was lost, all
// that crumbles, the coin is knocked out of the screen, and the death coin takes its place.
class ResultHeaderUIController : public Component {
 public:
  FIELDS(ResultHeaderUIController)
  FIELD(Ref<SceneObject>, uiAnchor);
  FIELD(Ref<Text>, headerText);
  FIELD(Ref<SceneObject>, coin, deathCoin);
  FIELD(Ref<Image>, coinIcon);
  FIELD(Ref<Image>, leafLeftTop, leafRightTop, leafLeftBottom, leafRightBottom, leafLeftTopSmall,
        leafRightTopSmall);
  FIELD(Ref<Image>, Banner, shine);
  FIELD(Ref<SceneObject>, sparkParticle);
  FIELD(List<Ref<Particles>>, particleSystems);
  FIELD(List<Ref<Image>>, deathImages);
  FIELD(Atlas, atlas);
  FIELD(Held<Material>, normalDissolveMat);

  Co CoDisplay(bool isWin);
  void DisplayShine();

 protected:
  void OnCreated() override;

 private:
  struct Rest {  // how a leaf lies when it has opened
    Ref<Image> leaf;
    Vector3 scale, angles;
  };
  void Hide(bool isWin);
  void Open(std::initializer_list<Ref<Image>> opening);
  static void Rise(Ref<SceneObject> coin, float height);
  static void Land(Ref<SceneObject> coin);
  void Crumble();
  List<Rest> leaves;
};
