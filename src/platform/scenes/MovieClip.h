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
class Puppet;
struct ClipLayer;
struct ClipTimeline;  // an authored timeline of content/clips

// A drawn animation: pictures on a timeline with named frames, 60 a second. It moves the objects below its
// own: those are its layers, and a layer that is itself a clip is a child clip with its own time.
class MovieClip : public Component {
 public:
  FIELDS(MovieClip)
  FIELD(std::string, clip);          // its file in content/clips
  FIELD(bool, isLooping) = false;    // otherwise it stops at its last frame
  FIELD(Ref<Puppet>, puppet);        // whose parts it moves, in place of objects below its own
  FIELD(bool, isGivenBack) = false;  // to its pool when it has ended; then it plays whenever it is taken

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

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnTaken() override;
  void OnUpdate() override;

 private:
  struct Pose {
    Vector2 place, scale{1, 1};
    float angle = 0;
  };
  struct Layer {
    const ClipLayer* plan;  // null: a puppet's part that rests
    bool isShownAtRest = true;
    bool isAddedToPuppet = false;  // and goes when this clip does
    Pose before;  // of a puppet's part, when this clip took over
    Ref<SceneObject> object;
    Ref<Image> image;
    Ref<CanvasGroup> group;  // of a child clip or a puppet's part
    Ref<MovieClip> child;
    Ref<Particles> particles;
  };
  void AddLayers();
  bool AddPuppetParts(const ClipLayer& plan);
  void AddPartsAtRest();
  void TakeOverPuppet();
  Pose Passing(const Layer& layer, const Pose& to) const;
  void GoTo(int frame);
  void Begin(int first, int last);  // child clips and particles whose layers begin in these frames
  void Show(float exactFrame);

  const ClipTimeline* timeline = nullptr;
  std::vector<Layer> layers;  // in the timeline's order; a puppet's resting parts follow
  int frame = 1;
  Clock::Micros time = 0;  // since the beginning of frame 1
  Clock::Micros seen = 0;  // the clock's moment that `time` belongs to
  Clock::Micros takenOver = 0;
  FIELD(bool, isPlaying) = true;
};
