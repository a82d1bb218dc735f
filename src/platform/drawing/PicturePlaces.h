#pragma once
#include <unordered_map>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/drawing/Sheets.h"

class DecodedPicture;
struct Picture;

// Keeps account of where pictures lie on the graphics card: each takes room when a frame first shows it, and
// may lose it to others when nobody sees it any more. The renderer asks for the place of all that it draws;
// where there is room is the business of the sheets.
class PicturePlaces {
 public:
  void Start();   // with a new graphics context: all is empty
  void Forget();  // all pictures: those in use come back by themselves

  // ---- a frame: `Begin`, `Of` for each picture, and again when some have moved; then `Unpack`
  void Begin(bool mayMove);  // also those that this frame shows
  const Sheets::Place& Of(const Picture* picture, const Held<Kept>& decoded);  // without one: a white place
  bool HaveMoved() const { return hasMoved; }  // some that this frame had drawn already
  bool ForgetUnseen();                         // when that saves a sheet: then all have moved
  void Unpack();                               // what the frame is the first to show

  void Bind(int unit) { sheets.Bind(unit); }
  size_t Bytes() const { return sheets.Bytes(); }

 private:
  struct Its {
    Sheets::Place place;     // absent ones have no width
    int64_t lastFrame = -1;  // that showed it
  };
  struct ToUnpack {
    const Picture* picture;  // none: the white one
    const DecodedPicture* decoded;
    Sheets::Place place;
  };
  Sheets::Place Reserve(int width, int height);
  static std::vector<uint8_t> Pixels(const ToUnpack& one);

  static constexpr int enough = 3;  // 66 MB: a run with all its effects and menus, or a few screens of cards
  Sheets sheets{4, 3, 2, enough};
  std::vector<Its> packed;               // of the pack's pictures, by their index
  std::unordered_map<int, Its> decoded;  // of the others
  Sheets::Place white;                   // what plain rectangles are cut from
  std::vector<ToUnpack> toUnpack;
  int64_t frame = 0;
  int64_t pixelsShown = 0;  // of all different pictures in this frame
  bool mayMove = false, hasMoved = false;
};
