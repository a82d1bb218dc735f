/*
 * Changed layouts wait in one list until Update arranges them, the deepest first, so that outer
 * ones measure inner ones that are already done. LayoutNow queues everything at and below an
 * object and runs the same update for that part alone.
 */
#include "platform/touch/Layouts.h"

#include <algorithm>
#include <vector>

#include "platform/base/Log.h"
#include "platform/touch/Layout.h"

namespace {
std::vector<Ref<Layout>> waiting;

int Depth(const SceneObject& object) {
  int depth = 0;
  for (Ref<SceneObject> at = object.Parent(); at; at = at->Parent()) ++depth;
  return depth;
}
}  // namespace

void Layouts::Changed(Layout* layout) {
  // The first flag keeps a layout in the list only once; the second ignores changes that its own
  // Arrange causes, which would otherwise queue it again each round.
  if (layout->isWaiting || layout->isArranging) return;
  layout->isWaiting = true;
  waiting.push_back(layout);
}

void Layouts::Update(const SceneObject* within) {
  // A layout may change the size of others, above and below it; those come in the next round. Two that
  // never agree go on in the next frame.
  for (int round = 0; round < 16 && !waiting.empty(); ++round) {
    std::vector<std::pair<int, Ref<Layout>>> now;
    // The round's layouts leave the list first, because Arrange may add to it. Those outside the
    // given object keep waiting.
    std::erase_if(waiting, [&](const Ref<Layout>& layout) {
      if (!layout) return true;
      if (within && !layout->object->IsBelow(*within)) return false;
      now.emplace_back(Depth(*layout->object), layout);
      return true;
    });
    if (now.empty()) return;
    std::stable_sort(now.begin(), now.end(), [](const auto& a, const auto& b) { return a.first > b.first; });
    for (const auto& [depth, layout] : now) {
      // An earlier layout of this round may have destroyed it.
      if (!layout) continue;
      layout->isWaiting = false;
      // When asked for directly, objects that are not active are arranged too.
      if (!layout->IsEnabled() || !(within || layout->object->IsActive())) continue;
      layout->isArranging = true;
      CallGuarded("layout", layout->object->name, [&] { layout->Arrange(); });
      if (layout) layout->isArranging = false;
    }
  }
}

void Layout::Changed() { Layouts::Changed(this); }

void LayoutNow(Ref<SceneObject> object) {
  for (const Ref<Layout>& layout : object->GetAllBelow<Layout>()) layout->Changed();
  Layouts::Update(object.Get());
}
