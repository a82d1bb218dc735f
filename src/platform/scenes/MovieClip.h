#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Clock.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class CanvasGroup;
class Image;
class Particles;
struct ClipTimeline;  // an authored timeline of content/clips

// A drawn animation: pictures on a timeline with named frames, 60 a second. It moves the objects below its
// own: those are its layers, and a layer that is itself a clip is a child clip with its own time.
class MovieClip : public Component {
 public:
  std::string clip;          // its file in content/clips
  bool isLooping = false;    // otherwise it stops at its last frame
  bool isGivenBack = false;  // to its pool when it has ended; then it plays whenever it is taken

  void Play();  // on from where it is; a clip that has ended begins again
  void Stop();
  void GoToAndPlay(int frame);  // frames count from 1
  void GoToAndPlay(std::string_view label);
  void GoToAndStop(int frame);
  void GoToAndStop(std::string_view label);
  int CurrentFrame() const { return frame; }
  int TotalFrames();
  int FrameOf(std::string_view label);  // 0 when there is none, with a line in the log
  bool IsPlaying() const { return isPlaying; }
  Ref<MovieClip> ChildClip(std::string_view name);  // absent when there is none

  FIELDS(MovieClip)

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnTaken() override;
  void OnUpdate() override;

 private:
  struct Layer {
    Ref<SceneObject> object;
    Ref<Image> image;
    Ref<CanvasGroup> group;  // of a child clip
    Ref<MovieClip> child;
    Ref<Particles> particles;
  };
  void AddLayers();
  void GoTo(int frame);
  void Begin(int first, int last);  // child clips and particles whose layers begin in these frames
  void Show(float exactFrame);

  const ClipTimeline* timeline = nullptr;
  std::vector<Layer> layers;  // in the timeline's order
  int frame = 1;
  Clock::Micros time = 0;  // since the beginning of frame 1
  Clock::Micros seen = 0;  // the clock's moment that `time` belongs to
  bool isPlaying = true;
};
