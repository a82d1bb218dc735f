#pragma once
#include <functional>
#include <string>

#include "platform/base/Enum.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Canvas;
class Image;
class Text;

// The speech bubble of lessons, tours and hints, with the woodlouse that talks. A tap anywhere on the screen
// writes out its text; the next one raises `TutorialEvents::OnTutorialBubbleConfirmed`, and what follows is
// for the current state to say. `TutorialManager` opens and closes it.
class TutorialBubbleMenuController : public Component {
 public:
  FIELDS(TutorialBubbleMenuController)
  ENUM(BubblePosition, middleTop, middle, middleBottom)

  FIELD(Ref<Text>, textMesh);
  FIELD(float, maxWidth = 780, maxHeight = 340);  // of the text; a longer one is written smaller
  FIELD(Ref<Image>, bg, bgShadow);
  FIELD(Ref<SceneObject>, closeAreaButton);  // takes the taps; switched off while something else must be done
  FIELD(Ref<SceneObject>, asselTransform);   // the woodlouse
  FIELD(Ref<SceneObject>, goOnSign);         // appears once the text stands there and a tap goes on

  void DisplayText(BubblePosition bubblePosition, std::string text, bool disableCloseButton);
  // In place of the text that stands there; `callback` is told when it can be read.
  void ChangeText(std::string newText, std::function<void(bool)> callback);
  void StayAbove(const Ref<SceneObject>& what);        // when it would lie over what it speaks of
  void Remove();                                       // confirms that it has been read; the bubble stays
  void DisableButton();                                // it can't be tapped any more
  void OverwriteSortingOrder(int layer, bool active);  // above menus that have an order of their own
  void OnTextShowed();
  Co CoRemove();

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Co CoUpdateText(std::string newText, std::function<void(bool)> callback);
  void Tap();
  Co CoReveal();
  Co CoEndWriting();
  Vector2 SetText(std::string text);  // the size of the bubble that it needs
  void BeginToWrite();
  Routine changing, revealing;
};
