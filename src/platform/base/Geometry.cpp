/*
 * Reads hex colours, intersects rectangles, blends and rounds, and builds, joins, inverts and
 * takes apart affine transforms. A Matrix keeps twelve floats column by column: three axes that
 * carry rotation and scale together, then the place. Place composes them, and Scale and Angles
 * read its parts back, so these three must agree on the layout and on the order of the turns.
 */
#include "platform/base/Geometry.h"

#include <cmath>
#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <string>

float Vector2::Length() const { return std::sqrt(x * x + y * y); }
float Vector3::Length() const { return std::sqrt(x * x + y * y + z * z); }

Color Color::FromHex(const char* text) {
  const size_t length = std::strlen(text);
  char* end = nullptr;
  // `end` stays null for a text of fewer than two characters; the test of the length below comes
  // before `*end` for that reason.
  const unsigned long long value = length > 1 ? std::strtoull(text + 1, &end, 16) : 0;
  if (text[0] != '#' || (length != 7 && length != 9) || *end != 0)
    throw std::invalid_argument("not a colour: '" + std::string(text) + "'");
  // Six digits get an opaque alpha: "#37271F" becomes 0x37271FFF, so red is 0x37, which is 55 /
  // 255 or about 0.216.
  const unsigned long long rgba = length == 7 ? value << 8 | 0xff : value;
  const auto part = [&](int shift) { return float(rgba >> shift & 0xff) / 255.0f; };
  return {part(24), part(16), part(8), part(0)};
}

Rect Rect::Common(const Rect& o) const {
  // Where the two lie apart the width is cut to 0: 0 to 10 with 15 to 20 gives left 15, right 10,
  // width 0.
  const float left = std::fmax(x, o.x), bottom = std::fmax(y, o.y);
  const float right = std::fmin(Right(), o.Right()), top = std::fmin(Top(), o.Top());
  return {left, bottom, std::fmax(0.0f, right - left), std::fmax(0.0f, top - bottom)};
}

Color Lerp(const Color& a, const Color& b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// nearbyint follows the current rounding mode, and halves go to the even neighbour in the default
// one.
int RoundHalfEven(float value) { return int(std::nearbyint(value)); }
int RoundHalfEven(double value) { return int(std::nearbyint(value)); }

namespace {
constexpr float degreesPerRadian = 57.29577951308232f;
}

Matrix Matrix::Place(const Vector3& position, const Vector3& angles, const Vector3& scale) {
  Matrix result;
  float(&m)[12] = result.m;
  if (angles == Vector3()) {
    m[0] = scale.x, m[4] = scale.y, m[8] = scale.z;
  } else {
    const float x = angles.x / degreesPerRadian, y = angles.y / degreesPerRadian,
                z = angles.z / degreesPerRadian;
    const float cx = std::cos(x), sx = std::sin(x), cy = std::cos(y), sy = std::sin(y), cz = std::cos(z),
                sz = std::sin(z);
    // The scale multiplies whole columns, so it acts before the turns. With z at 90 degrees alone,
    // the x axis becomes (0, 1, 0).
    m[0] = (cy * cz + sy * sx * sz) * scale.x, m[1] = cx * sz * scale.x,
    m[2] = (cy * sx * sz - sy * cz) * scale.x;
    m[3] = (sy * sx * cz - cy * sz) * scale.y, m[4] = cx * cz * scale.y,
    m[5] = (sy * sz + cy * sx * cz) * scale.y;
    m[6] = sy * cx * scale.z, m[7] = -sx * scale.z, m[8] = cy * cx * scale.z;
  }
  m[9] = position.x, m[10] = position.y, m[11] = position.z;
  return result;
}

Matrix Matrix::operator*(const Matrix& inner) const {
  Matrix result;
  for (int column = 0; column < 4; ++column) {
    const Vector3 in(inner.m[column * 3], inner.m[column * 3 + 1], inner.m[column * 3 + 2]);
    // `inner` acts first. Its axes are directions and must not be moved; its place is a point and
    // must be.
    const Vector3 out = column == 3 ? Apply(in) : ApplyToDirection(in);
    result.m[column * 3] = out.x, result.m[column * 3 + 1] = out.y, result.m[column * 3 + 2] = out.z;
  }
  return result;
}

Matrix Matrix::Inverse() const {
  // A card shrunk to nothing still needs an answer, so a flat axis counts as a very short one.
  Matrix a = *this;
  for (int i = 0; i < 3; ++i)
    if (Vector3(a.m[i * 3], a.m[i * 3 + 1], a.m[i * 3 + 2]).Length() < 1e-6f) a.m[i * 4] = 1e-6f;
  const float* m = a.m;
  const double c00 = double(m[4]) * m[8] - double(m[7]) * m[5],
               c01 = double(m[7]) * m[2] - double(m[1]) * m[8],
               c02 = double(m[1]) * m[5] - double(m[4]) * m[2];
  double determinant = m[0] * c00 + m[3] * c01 + m[6] * c02;
  // Axes that lie in one plane still give a determinant near 0 here, and the division needs a
  // floor.
  if (std::abs(determinant) < 1e-30) determinant = 1e-30;
  const double k = 1 / determinant;
  Matrix result;
  float(&r)[12] = result.m;
  r[0] = float(c00 * k), r[1] = float(c01 * k), r[2] = float(c02 * k);
  r[3] = float((double(m[6]) * m[5] - double(m[3]) * m[8]) * k);
  r[4] = float((double(m[0]) * m[8] - double(m[6]) * m[2]) * k);
  r[5] = float((double(m[3]) * m[2] - double(m[0]) * m[5]) * k);
  r[6] = float((double(m[3]) * m[7] - double(m[6]) * m[4]) * k);
  r[7] = float((double(m[6]) * m[1] - double(m[0]) * m[7]) * k);
  r[8] = float((double(m[0]) * m[4] - double(m[3]) * m[1]) * k);
  // Undoing p -> A p + t gives A⁻¹ p - A⁻¹ t, so the new place needs the finished inverse axes.
  const Vector3 place = result.ApplyToDirection({m[9], m[10], m[11]});
  r[9] = -place.x, r[10] = -place.y, r[11] = -place.z;
  return result;
}

// Lengths have no sign: a mirrored axis comes back with a positive scale.
Vector3 Matrix::Scale() const {
  return {Vector3(m[0], m[1], m[2]).Length(), Vector3(m[3], m[4], m[5]).Length(),
          Vector3(m[6], m[7], m[8]).Length()};
}

Vector3 Matrix::Angles() const {
  const Vector3 scale = Scale();
  const auto unit = [&](int i, float length) { return length > 0 ? m[i] / length : 0.0f; };
  // Place put -sin(x) * scale.z into m[7]. Rounding may carry the quotient just past 1, where asin
  // gives NaN.
  const float sinX = Clamp(-unit(7, scale.z), -1.0f, 1.0f);
  const float x = std::asin(sinX);
  if (std::abs(sinX) > 0.9999f)  // looking straight up or down: z turns alone
    return {x * degreesPerRadian, 0, std::atan2(-unit(3, scale.y), unit(0, scale.x)) * degreesPerRadian};
  // Both arguments of each atan2 hold the same factor cos(x), which is positive here and cancels
  // out.
  return {x * degreesPerRadian, std::atan2(unit(6, scale.z), unit(8, scale.z)) * degreesPerRadian,
          std::atan2(unit(1, scale.x), unit(4, scale.y)) * degreesPerRadian};
}
