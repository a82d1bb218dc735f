/*
 * Changes scenes in two steps: Load only notes the name and hands out something to wait for, and
 * LoadRequested later makes the whole change and ends the waits gathered so far. CoWaitFor listens
 * to `onLoaded` instead, whoever asked for the scene.
 */
#include "platform/scenes/Scenes.h"

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Renderer.h"
#include "platform/objects/Stage.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/ContentPlan.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Input.h"

namespace {

struct SceneLoad : Pending {
  using Pending::End;
};

std::string current, wanted;
List<Held<SceneLoad>> loads;  // all who wait for the next scene

}  // namespace

Event<std::string> Scenes::onLoaded;

const std::string& Scenes::Current() { return current; }

Held<Pending> Scenes::Load(std::string name) {
  wanted = std::move(name);  // when there are several requests in a frame the last one counts
  loads.Add(New<SceneLoad>());
  return loads.Last();
}

namespace {

struct NextScene : Pending {
  NextScene() {
    Scenes::onLoaded.Join(this, [this](const std::string&) { End(); });
  }
};

}  // namespace

Co Scenes::CoWaitFor(std::string name) {
  while (current != name) co_await New<NextScene>();
}

void Scenes::LoadRequested() {
  if (loads.IsEmpty()) return;
  // Taken out first, and the name copied, so that a Load called while the new scene is being made
  // counts for the next round.
  const List<Held<SceneLoad>> ended = std::exchange(loads, {});
  const std::string name = wanted;
  if (const ContentPlan* const plan = Content::FindScene(name)) {
    Stage::DestroyScene();
    Input::Forget();
    Renderer::Get().ForgetPictures();
    current = name;
    plan->Make({});
    onLoaded.Raise(name);
    Stage::StartComponents();
  } else {
    // The old scene and `current` stay, yet the waits still end below.
    LogError("there is no scene '" + name + "'");
  }
  for (const Held<SceneLoad>& load : ended) load->End();
}

void Scenes::Forget() {
  current.clear();
  // Dropped without End; `wanted` may keep its old name, as it is read only after another Load.
  loads.Clear();
}

// Neither sets `current` nor raises `onLoaded`, so CoWaitFor doesn't notice.
void Scenes::Show(const std::string& from) {
  Stage::DestroyScene();
  const Ref<SceneObject> canvas = SceneObject::New("CanvasUI");
  canvas->tag = "UICanvas";
  canvas->Add<Canvas>();
  Create(from, canvas);
}
