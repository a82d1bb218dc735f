/*
 * These are the rules by which layouts place and size objects. Each Arrange reads the present
 * sizes, sets the object's own size where the rule asks for it, and only then places children
 * against the resulting rectangle. Nearly all changes pass through PutAt and MakeSize, which
 * ignore differences of up to 0.01, so a layout that is run again on a settled object changes
 * nothing.
 */
#include "platform/touch/Layout.h"

#include <cmath>

#include "platform/text/Text.h"

DESCRIBE(ListLayout)
DESCRIBE(GridLayout)
DESCRIBE(TextFitter)
DESCRIBE(AspectFitter)

namespace {

// Only real moves count: each one is a picture to draw anew.
void PutAt(SceneObject& object, Vector2 place) {
  const Vector3 now = object.LocalPosition();
  if (std::abs(now.x - place.x) > 0.01f || std::abs(now.y - place.y) > 0.01f)
    object.SetLocalPosition({place.x, place.y, now.z});
}

void MakeSize(SceneObject& object, Vector2 size) {
  const Vector2 now = object.Size();
  if (std::abs(now.x - size.x) > 0.01f || std::abs(now.y - size.y) > 0.01f) object.SetSize(size);
}

}  // namespace

// Collects the rows, adds up their length, fits the object and places the rows last, since fitting
// can move the edges they are measured from.
void ListLayout::Arrange() {
  const bool isVertical = direction == Direction::Vertical;
  std::vector<SceneObject*> rows;
  for (SceneObject* child : object->ChildList()) {
    const Vector2 min = child->AnchorMin(), max = child->AnchorMax();
    // Only anchors along the list's direction count; a row may be stretched across it.
    const bool isBackground = isVertical ? min.y != max.y : min.x != max.x;
    if (child->IsSwitchedOn() && !isBackground) rows.push_back(child);
  }

  const Vector2 own = object->Size();
  // The max keeps the unsigned subtraction from wrapping when there are no rows. Three rows of 40
  // with spacing 10 and paddings of 5 need 10 + 20 + 120 = 150.
  float length = paddingStart + paddingEnd + spacing * float(std::max<size_t>(rows.size(), 1) - 1);
  for (SceneObject* row : rows) {
    const Vector2 size = row->Size();
    if (isStretchingAcross) MakeSize(*row, isVertical ? Vector2{own.x, size.y} : Vector2{size.x, own.y});
    length += isVertical ? size.y : size.x;
  }
  if (isFitting) MakeSize(*object, isVertical ? Vector2{own.x, length} : Vector2{length, own.y});

  const Rect rect = object->LocalRect();
  float along = isVertical ? rect.Top() - paddingStart : rect.Left() + paddingStart;
  for (SceneObject* row : rows) {
    // Read anew, as stretching may have changed it.
    const Vector2 size = row->Size(), pivot = row->Pivot();
    Vector2 place = row->LocalPosition().XY();
    if (isVertical) {
      // With the edge at 100, a row of 40 with its pivot in the middle goes to 80; at spacing 10
      // the next edge is 50.
      place.y = along - (1 - pivot.y) * size.y;
      if (isStretchingAcross) place.x = rect.x + pivot.x * size.x;
      along -= size.y + spacing;
    } else {
      place.x = along + pivot.x * size.x;
      if (isStretchingAcross) place.y = rect.y + pivot.y * size.y;
      along += size.x + spacing;
    }
    PutAt(*row, place);
  }
}

void GridLayout::Arrange() {
  // A child anchored to anything but a single point is no cell and stays as it is.
  std::vector<SceneObject*> cells;
  for (SceneObject* child : object->ChildList())
    if (child->IsSwitchedOn() && child->AnchorMin() == child->AnchorMax()) cells.push_back(child);

  // Rounded up: 7 cells in 3 columns make (7 + 2) / 3 = 3 rows. Fewer than one column counts as
  // one, which also avoids dividing by zero.
  const int inRow = std::max(columns, 1), rows = (int(cells.size()) + inRow - 1) / inRow;
  const Vector2 step = cell + spacing;
  // The last row has no spacing after it; without cells that would give a negative height, hence
  // the max.
  if (isFitting) MakeSize(*object, {object->Size().x, std::max(0.0f, float(rows) * step.y - spacing.y)});

  const Rect rect = object->LocalRect();
  // Measured with full columns, so a last row that is not full still begins at the left.
  const float left = rect.Center().x - (float(inRow) * step.x - spacing.x) / 2;
  for (int i = 0; i < int(cells.size()); ++i) {
    SceneObject& child = *cells[size_t(i)];
    MakeSize(child, cell);
    const Vector2 pivot = child.Pivot();
    PutAt(child, {left + float(i % inRow) * step.x + pivot.x * cell.x,
                  rect.Top() - float(i / inRow) * step.y - (1 - pivot.y) * cell.y});
  }
}

void TextFitter::Arrange() {
  // Looked for until there is one, and again if it has gone; each text found is joined once.
  if (!text) {
    text = object->GetBelow<Text>();
    if (!text) return;
    text->onTextChanged.Join(this, [this] { Changed(); });
  }
  const Vector2 around = padding * 2;
  // The limit includes the padding: 300 with 10 on each side leaves the text 280.
  if (maxWidth > 0) {
    const Vector2 needed = text->PreferredSize(maxWidth - around.x);
    // Rounded up, or the last word might find no room by a hair.
    MakeSize(*object, Vector2{std::ceil(needed.x), std::ceil(needed.y)} + around);
  } else {
    const float width = object->Size().x;
    MakeSize(*object, {width, std::ceil(text->PreferredSize(width - around.x).y) + around.y});
  }
}

void AspectFitter::Arrange() {
  if (ratio <= 0) return;
  if (mode == Mode::HeightFromWidth) return MakeSize(*object, {object->Size().x, object->Size().x / ratio});
  const Ref<SceneObject> parent = object->Parent();
  if (!parent) return;
  const Vector2 whole = parent->Size();
  // In a parent of 200 by 100 with ratio 1, fitting takes the height and gives 100 by 100, while
  // covering takes the width and gives 200 by 200.
  const bool isWidthGiven = (whole.x < whole.y * ratio) == (mode == Mode::FitInParent);
  // Anchored to all sides it hears when its parent's size changes.
  if (object->AnchorMin() != Vector2{0, 0} || object->AnchorMax() != Vector2{1, 1})
    object->SetAnchors({0, 0}, {1, 1});
  MakeSize(*object, isWidthGiven ? Vector2{whole.x, whole.x / ratio} : Vector2{whole.y * ratio, whole.y});
}
