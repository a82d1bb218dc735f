#include "platform/drawing/Sprite.h"

#include "platform/base/Files.h"
#include "platform/drawing/DecodedPicture.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"

Sprite Sprite::Load(std::string_view path) {
  Sprite sprite;
  sprite.picture = Pictures::Find(path);
  return sprite;
}

Sprite Sprite::Decode(std::string file) {
  Sprite sprite;
  if (const Held<DecodedPicture> read = DecodedPicture::Read(std::move(file))) {
    sprite.picture = &read->picture;
    sprite.decoded = read;
  }
  return sprite;
}

bool Sprite::SavePng(const std::string& name) const {
  if (!decoded) return false;
  std::string bytes = static_cast<DecodedPicture&>(*decoded).Png();
  return !bytes.empty() && Files::Write(name, std::move(bytes));
}

Vector2 Sprite::Size() const {
  if (!picture) return {};
  const int width = picture->emptyLeft + picture->width + picture->emptyRight,
            height = picture->emptyBottom + picture->height + picture->emptyTop;
  return {float(width) * picture->unitsPerPixel, float(height) * picture->unitsPerPixel};
}

Sprite::Borders Sprite::SlicedBorders() const {
  if (!picture) return {};
  const float scale = picture->unitsPerPixel;
  return {picture->left * scale, picture->bottom * scale, picture->right * scale, picture->top * scale};
}

std::string_view Sprite::Path() const { return picture ? std::string_view(picture->path) : ""; }

std::string_view Sprite::Name() const {
  const std::string_view path = Path();
  return path.substr(path.rfind('/') + 1);
}

Sprite Atlas::Find(std::string_view sprite) const { return Sprite::Load(name + "/" + std::string(sprite)); }
