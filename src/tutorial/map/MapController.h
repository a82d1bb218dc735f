#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Button;
class MapChapterController;
class ScrollRectVerticalCenterer;
class ScrollView;

// The map of the tutorial's chapters, the scene "MapScene": a scroll that unrolls at the chapter that comes
// next. Each chapter on it is a `MapChapterController`; the tour of the first hero begins here.
class MapController : public Component {
 public:
  FIELDS(MapController)
  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<ScrollRectVerticalCenterer>, scrollRectVerticalCenterer);
  FIELD(List<Ref<MapChapterController>>, chapters);  // in the order of the player's records
  FIELD(Ref<Button>, closeButton);
  FIELD(Ref<SceneObject>, skip);  // for those who know the game, as long as the lessons aren't done
  bool canToggle = true;
  bool mapIsOpen = false;

  void Setup();
  void ToggleMapDisplay();  // unrolls it, or rolls it up
  void Close();
  void KeepPosition();                            // before the scene is left
  void GoTo(int chapter, bool isGliding = true);  // brings it to the middle

 protected:
  void OnStarted() override;

 private:
  Co CoToggleMap();
  static bool IsHeroTourDue();
  void SetHeight(float height);
  static float OpenHeight();
};
