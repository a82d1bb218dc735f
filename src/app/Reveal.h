#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Button;
class CardPack;
class Image;
class Text;

// The base of all that shows the player what he has just got: he taps a thing until it opens, and each tap is
// answered by a shake, a flash, a sound and a tick under the finger. A reveal lies before everything else and
// goes by itself. The back key does nothing here, unless the player is asked for something.
//
// Whoever opens one holds it (`Held`) and looks once a frame whether it `isOpened` or `isDone`: both can
// still be read when it has gone.
class Reveal : public Component {
 public:
  FIELDS(Reveal)
  FIELD(Ref<Image>, overlay, unlockTextBg, shine);
  // below the thing it is darker still: what lies there doesn't shimmer through the words
  FIELD(Ref<Image>, veil);
  FIELD(Ref<Text>, unlockText, tapButtonText);
  FIELD(Ref<Button>, tapButton);  // the whole screen
  FIELD(Vector3, scale){1.5f, 1.5f, 1.5f};
  FIELD(Template, PackOpenParticlePrefab){"PackOpenParticle"};
  FIELD(Template, PackDissolveParticlePrefab){"PackDissolveParticle"};
  bool isOpened = false, isDone = false;
  bool canEnd = false;  // what was inside is seen: the next tap goes on

  virtual void Open() = 0;  // a tap

 protected:
  void OnCreated() override;

  // Below the main menu's anchor, when that is there. The back key presses what says "no".
  void HangUp(const std::string& name, bool isBelowMainMenu, const Ref<Button>& no = {});
  void Darken(float alpha);             // the rest of the screen; nothing is said yet
  void LetTap(bool answers);            // the words below say so as well
  void GrowIn(Ref<SceneObject> thing);  // a little askew
  // A shake for a tap. The thing lies in the middle of its parent: that is where it comes back to, however
  // quickly the taps follow each other.
  enum class Way { Anywhere, Sideways };
  static void Jolt(Ref<SceneObject> thing, Vector3 restingScale, Way way = Way::Anywhere);
  void Bounce(Ref<SceneObject> thing, Vector3 restingScale, Way way = Way::Anywhere);  // with a flash
  void Burst(const Template& particles, Vector3 at);
  void TearOpen(Ref<CardPack> pack);  // the last tap on it: `isOpened`
  void DisplayShine();
  void HideShine();  // until the next thing shines
  void Say(const std::string& text);
  void FallSilent();
  Co CoLeave(Ref<SceneObject> thing, float swollen);  // the last tap: all fades, the thing goes last
  void LetThrough();                                  // it has faded: the finger reaches what is seen below

 private:
  float heightOfText = 0;
};
