#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class MovieClip;

// The tavern on a quiet night: what a list from a server shows in place of its rows. The landlord looks about
// as long as there may be an answer, and dozes when there is nothing to show.
class QuietTavern : public Component {
 public:
  FIELDS(QuietTavern)
  FIELD(Ref<MovieClip>, waiting, asleep);

  void Wait();               // it comes only when the answer takes its time
  void Show(bool hasNoRows);  // the answer has come

 private:
  void Come(const Ref<MovieClip>& mood, float delay);
};
