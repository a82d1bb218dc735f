#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/base/List.h"
#include "platform/base/Reply.h"
#include "platform/objects/Component.h"

class Button;
class CanvasGroup;
class Text;

// What a phone would say in a box of its own: a message that somebody must answer. It lies over everything,
// also over a wait and a change of scene, while the game goes on behind it. The back key presses its last
// button.
class Alert : public Component {
 public:
  FIELDS(Alert)
  FIELD(Ref<CanvasGroup>, all);
  FIELD(Ref<Text>, title, message);
  FIELD(List<Ref<Button>>, buttons);  // as many as an alert can have

  // `answered` gets the index of the one that was pressed.
  static void Show(const std::string& title, const std::string& message, const List<std::string>& buttons,
                   Reply<int> answered = {});

 protected:
  void OnUpdate() override;

 private:
  void Leave();
  bool isLeaving = false;
};
