#pragma once
#include "gamedata/GameMode.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Text;

// A mode that is still closed, in the list of modes: what it needs, and how much of that the player has.
class ModeMenuLockedItemController : public Component {
 public:
  FIELDS(ModeMenuLockedItemController)
  Held<GameMode> gameMode;
  FIELD(Ref<Text>, modeNameText, unlockText, progressText);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg, progressTransfrom);

  void Setup(Held<GameMode> gameMode, int progress, int total);
  void Setup(Held<GameMode> gameMode, int progressA, int totalA, int progressB, int totalB);
  void UpdateProgressBar(int progress, int total);
  void UpdateProgressBar(int currentA, int requiredA, int currentB, int requiredB);
  static void ShowProgress(const Ref<Text>& text, const Ref<SceneObject>& bar, int currentA, int requiredA,
                           int currentB, int requiredB);  // of two things at once

 private:
  void Name(Held<GameMode> gameMode);
  void SetupUnlockDesc();
  static void FillBar(const Ref<SceneObject>& bar, float part);
};
