#pragma once
#include <string>

#include "app/FMODAudioManager.h"
#include "platform/objects/Component.h"

class Button;
class Text;

// One offer of a draft: a spell or an item with its words, and the button that takes it. An offer that is
// replaced shrinks away before the next one appears. The draft says when the button answers.
class DraftTile : public Component {
 public:
  FIELDS(DraftTile)
  FIELD(Ref<Text>, nameText, descText);
  FIELD(Ref<::Button>, Button);
  bool draftIsVisible = false;

  virtual void Select() = 0;
  Co CoDisplayDraft();
  Co CoRemoveDraft();
  void ShowNothing();  // fewer offers than tiles

 protected:
  void OnCreated() override;
  void ShowOffer();

  struct Looks {
    Ref<SceneObject> picture;
    float scale;
    FMODAudioManager::FMODSoundEvent sound;
    std::string name, description;
  };
  virtual Looks SetUpPicture() = 0;

 private:
  Routine showing;
  Ref<SceneObject> picture;
};
