#include "platform/drawing/PicturePlaces.h"

#include <algorithm>
#include <deque>
#include <future>
#include <thread>
#include <tuple>

#include "platform/base/Log.h"
#include "platform/drawing/DecodedPicture.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"

static constexpr int whiteSide = 4;

void PicturePlaces::Start() {
  sheets.Start();
  Forget();
}

void PicturePlaces::Forget() {
  sheets.Forget();
  toUnpack.clear();
  packed.assign(Pictures::Pack().Pictures().size(), {});
  decoded.clear();
  white = sheets.Reserve(whiteSide, whiteSide);
  toUnpack.push_back({nullptr, nullptr, white});
}

void PicturePlaces::Begin(bool mayTheyMove) {
  ++frame;
  pixelsShown = 0;
  mayMove = mayTheyMove, hasMoved = false;
}

const Sheets::Place& PicturePlaces::Of(const Picture* picture, const Held<Kept>& owner) {
  if (!picture || picture->index < 0) return white;
  Its& its = owner ? decoded[picture->index] : packed[size_t(picture->index)];
  if (its.place.width == 0) {
    if (std::max(picture->width, picture->height) > Sheets::largest) {
      LogError("the picture " + picture->path + " is too large to be drawn");
      return its.place = white;
    }
    its.place = Reserve(picture->width, picture->height);
    toUnpack.push_back({picture, static_cast<const DecodedPicture*>(owner.Get()), its.place});
  }
  if (std::exchange(its.lastFrame, frame) != frame)
    pixelsShown += int64_t(its.place.width) * its.place.height;
  return its.place;
}

// Who leafs through a collection sees hundreds of pictures, a few at a time. When the sheets are full, those
// that he has passed make room, and small ones move: another sheet would make him wait for many frames' time.
Sheets::Place PicturePlaces::Reserve(int width, int height) {
  if (!sheets.IsFullFor(width, height)) return sheets.Reserve(width, height);
  const auto isSeen = [this](const Its& one) { return one.lastFrame >= frame - 1; };
  const auto pixels = [](const Its& one) { return one.place.width * one.place.height; };
  std::vector<Its*> all;
  for (Its& one : packed) all.push_back(&one);
  for (auto& [index, one] : decoded) all.push_back(&one);
  std::erase_if(all, [](const Its* one) { return one->place.width == 0; });
  std::sort(all.begin(), all.end(), [&](const Its* a, const Its* b) {
    return std::tuple(isSeen(*a), pixels(*a), a->lastFrame) <
           std::tuple(isSeen(*b), pixels(*b), b->lastFrame);
  });
  std::vector<Sheets::Lying> others{{white, Sheets::side * Sheets::side}};
  for (const Its* const one : all) others.push_back({one->place, isSeen(*one) ? pixels(*one) : 0});
  const int most = mayMove ? width * height - 1 : 0;  // ever smaller ones move
  const Sheets::Place place = sheets.ReserveOver(others, width, height, most);
  if (place.width == 0) return sheets.Reserve(width, height);
  for (Its* const one : all) {
    if (!sheets.Touch(one->place, place)) continue;
    hasMoved |= isSeen(*one);
    *one = {};
  }
  return place;
}

// A new sheet has to take over what is on the old ones. When all that is seen would fit on two, once it lies
// close together again, everything else is forgotten instead.
bool PicturePlaces::ForgetUnseen() {
  constexpr int64_t two = 2 * int64_t(Sheets::side) * Sheets::side;
  if (!sheets.NeedAnother() || pixelsShown > two * 4 / 5) return false;
  Forget();
  return true;
}

std::vector<uint8_t> PicturePlaces::Pixels(const ToUnpack& one) {
  if (one.decoded) return one.decoded->Pixels();
  return one.picture ? Pictures::Pack().Unpack(*one.picture)
                     : std::vector<uint8_t>(whiteSide * whiteSide * 4, 255);
}

// Several are unpacked at a time, since a new scene has many; a small one, such as a card in a list, is done
// sooner than a thread is started.
void PicturePlaces::Unpack() {
  if (toUnpack.empty()) return;
  constexpr int small = 100'000;  // pixels
  const auto begin = [&](const ToUnpack& one) {
    const bool isSmall = one.place.width * one.place.height < small;
    return std::async(isSmall ? std::launch::deferred : std::launch::async, Pixels, std::cref(one));
  };
  const size_t most = std::max(1u, std::thread::hardware_concurrency());
  std::deque<std::future<std::vector<uint8_t>>> running;
  size_t next = 0;
  for (const ToUnpack& one : toUnpack) {
    for (; next < toUnpack.size() && running.size() < most; ++next) running.push_back(begin(toUnpack[next]));
    try {
      sheets.Fill(one.place, running.front().get().data());
    } catch (...) {
      LogCurrentError("pictures");
    }
    running.pop_front();
  }
  toUnpack.clear();
}
