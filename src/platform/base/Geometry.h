#pragma once
#include <cstdint>
#include <type_traits>

// Positions, colours and rectangles. Angles are in degrees everywhere.

struct Vector2 {
  float x = 0, y = 0;
  friend bool operator==(Vector2, Vector2) = default;
  Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
  Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
  Vector2 operator*(float k) const { return {x * k, y * k}; }
  Vector2 operator/(float k) const { return {x / k, y / k}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 o) { return *this = *this + o; }
  Vector2& operator-=(Vector2 o) { return *this = *this - o; }
  float Length() const;
};

struct Vector3 {
  float x = 0, y = 0, z = 0;
  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
  template <class X, class Y, class Z>
    requires(std::is_arithmetic_v<X> && std::is_arithmetic_v<Y> && std::is_arithmetic_v<Z>)
  constexpr Vector3(X x, Y y, Z z) : x(float(x)), y(float(y)), z(float(z)) {}
  Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
  Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
  friend bool operator==(const Vector3&, const Vector3&) = default;
  Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
  Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
  Vector3 operator*(float k) const { return {x * k, y * k, z * k}; }
  float Length() const;
  Vector2 XY() const { return {x, y}; }
  static constexpr Vector3 One() { return {1, 1, 1}; }
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend bool operator==(const Color&, const Color&) = default;
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  static Color FromHex(const char* text);  // "#37271F" or "#37271FFF"; anything else throws
};

struct Rect {  // x, y: the lower left corner
  float x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Rect&, const Rect&) = default;
  float Left() const { return x; }
  float Right() const { return x + width; }
  float Bottom() const { return y; }
  float Top() const { return y + height; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
  bool Overlaps(const Rect& o) const {
    return o.x < x + width && x < o.x + o.width && o.y < y + height && y < o.y + o.height;
  }
  Rect Common(const Rect& o) const;  // empty where they do not overlap
  float Area() const { return width * height; }
};

// An affine transform in space: three columns of a rotation with scale, and a place.
struct Matrix {
  float m[12] = {1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0};  // x axis, y axis, z axis, place
  static Matrix Place(const Vector3& position, const Vector3& angles, const Vector3& scale);
  Matrix operator*(const Matrix& inner) const;
  Vector3 Apply(const Vector3& p) const { return ApplyToDirection(p) + Vector3(m[9], m[10], m[11]); }
  Vector3 ApplyToDirection(const Vector3& d) const {
    return {m[0] * d.x + m[3] * d.y + m[6] * d.z, m[1] * d.x + m[4] * d.y + m[7] * d.z,
            m[2] * d.x + m[5] * d.y + m[8] * d.z};
  }
  Matrix Inverse() const;  // of a flattened one (a scale of 0): as if that scale were tiny
  Vector3 Angles() const;  // in the order that Place applies them: about z, then x, then y
  Vector3 Scale() const;
};

inline float Clamp(float value, float low, float high) {
  return value < low ? low : value > high ? high : value;
}
inline int Clamp(int value, int low, int high) { return value < low ? low : value > high ? high : value; }
template <class T, class L, class H>
constexpr std::common_type_t<T, L, H> Clamp(T value, L low, H high) {
  return value < low ? low : value > high ? high : value;
}
inline float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }
inline Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
inline Vector3 Lerp(const Vector3& a, const Vector3& b, float t) { return a + (b - a) * t; }
Color Lerp(const Color& a, const Color& b, float t);

// Halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
int RoundHalfEven(float value);
int RoundHalfEven(double value);
