#pragma once
#include <string>
#include <string_view>

#include "platform/Component.h"
#include "platform/Fields.h"

struct ClipTimeline;  // an authored timeline of content/clips

// A drawn animation: pictures on a timeline with named frames, 60 a second. It moves the objects below its
// own: those are its layers, and a layer that is itself a clip is a child clip with its own time.
class MovieClip : public Component {
 public:
  std::string clip;  // its file in content/clips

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
  Ref<MovieClip> ChildClip(std::string_view name);
  bool isLooping = false;

  FIELDS(MovieClip)

 protected:
  void OnCreated() override;
  void OnUpdate() override;

 private:
  const ClipTimeline& Timeline();
  void Show(int frame);
  const ClipTimeline* timeline = nullptr;
  int frame = 1;
  float time = 0;
  bool isPlaying = true;
};
