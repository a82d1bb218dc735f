/*
 * Draws small pictures in plain colours into a window of 108 by 192 and compares what is read back
 * with strings of colour letters. The suite paints a picture pack and opens window and renderer
 * once; each of its tests builds a scene below a fresh canvas. Put adds an image, Draw runs one
 * loop step, renders and copies the frame, and At and Middle turn its pixels into letters, so they
 * know nothing newer than the last Draw. TearDown also fails a test that logged an error. Window
 * events and the measures of Screen come last.
 */
#include <SDL.h>
#include <gtest/gtest.h>
#include <png.h>
#include <unistd.h>
#include <zlib.h>

#include <cstdio>
#include <filesystem>

#include "platform/base/Chance.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/device/Window.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Line.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Pointer.h"

namespace {

// Colours as letters: red, green, blue, yellow, cyan, magenta, white, and . for black or nothing.
constexpr std::string_view letters = ".rgybmcw";

// The first row sets the width, so there must be one and the others must be as long. Each letter
// becomes a square of pixelSize by pixelSize pixels, four bytes each, from the top row down.
PicturePack::Baked Paint(const std::string& path, const std::vector<std::string>& rows, int pixelSize = 1) {
  PicturePack::Baked baked;
  baked.picture.path = path;
  baked.picture.width = int(rows[0].size()) * pixelSize, baked.picture.height = int(rows.size()) * pixelSize;
  baked.picture.unitsPerPixel = 50;
  for (const std::string& row : rows) {
    std::vector<uint8_t> pixels;
    for (const char letter : row) {
      // The position in letters is a bit mask: 1 for red, 2 for green, 4 for blue. "m" stands at 5
      // and gives 255, 0, 255 with full alpha; "." stands at 0 and gives a transparent black.
      const size_t bits = letters.find(letter);
      const uint8_t pixel[] = {uint8_t(bits & 1 ? 255 : 0), uint8_t(bits & 2 ? 255 : 0),
                               uint8_t(bits & 4 ? 255 : 0), uint8_t(bits ? 255 : 0)};
      for (int i = 0; i < pixelSize; ++i) pixels.insert(pixels.end(), pixel, pixel + 4);
    }
    for (int i = 0; i < pixelSize; ++i) baked.pixels.insert(baked.pixels.end(), pixels.begin(), pixels.end());
  }
  return baked;
}

constexpr int many = 18;

class DrawingTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    std::vector<PicturePack::Baked> pictures{Paint("Flag", {"rgbw", "wbgr"}), Paint("White", {"w"})};
    // The outer columns are the borders that slicing doesn't stretch; at 50 units a pixel each is
    // 50 units wide.
    pictures[0].picture.left = pictures[0].picture.right = 1;
    pictures.push_back(Paint("Cut", {"rg"}));  // of four by two, the upper half and both ends are empty
    for (int Picture::*const edge : {&Picture::emptyLeft, &Picture::emptyRight, &Picture::emptyTop})
      pictures.back().picture.*edge = 1;
    pictures.push_back(Paint("Ribbon", {std::string(48, 'w')}));  // its middle third is there
    for (int Picture::*const edge : {&Picture::emptyBottom, &Picture::emptyTop})
      pictures.back().picture.*edge = 1;
    for (int i = 0; i < many; ++i)  // more than a few sheets can hold
      pictures.push_back(
          Paint("Large/" + std::to_string(i), {std::string(1, letters[size_t(1 + i % 7)])}, 1000));
    for (int i = 0; i < many; ++i)
      pictures.push_back(
          Paint("Card/" + std::to_string(i), {std::string(1, letters[size_t(1 + i % 7)])}, 150 + 25 * i));
    const std::string file =
        Files::Folder() + std::to_string(getpid()) + ".pack";  // others run beside this one
    PicturePack::Write(file, std::move(pictures));
    Pictures::Open(file);
    std::filesystem::remove(file);
    Window::Open("test", {108, 192}, true);
    Renderer::Get().Start();
  }
  static void TearDownTestSuite() {
    Window::Close();
    Pictures::Close();
    Content::Forget();  // templates hold on to the pictures they name
  }

  void SetUp() override {
    Loop::StartWithoutScreen();
    // The count runs on from test to test, so TearDown compares it with this one.
    errors = LogOutput::ErrorCount();
    canvas = SceneObject::New("canvas");
    canvas->Add<Canvas>();
  }
  void TearDown() override {
    Loop::End();
    EXPECT_EQ(LogOutput::ErrorCount(), errors);
  }

  Ref<Image> Put(const char* picture, Vector2 size, Vector2 at = {}, Ref<SceneObject> parent = {}) {
    const auto object = SceneObject::New(picture, parent ? parent : canvas);
    object->SetSize(size);
    object->SetAnchoredPosition(at);
    const auto image = object->Add<Image>();
    image->SetSprite(Sprite::Load(picture));
    return image;
  }

  void Draw() {
    Loop::Tick(0.01f);
    Renderer::Get().DrawFrame();
    frame = Renderer::Get().ReadPicture(108, 192);
  }
  char At(Vector2 point) const {  // in canvas units from the middle
    // A pixel stands for 10 units, and rows count down from the top while y grows upwards: the
    // point (300, 600) is column 84, row 36. The index isn't checked, so points must lie on the
    // canvas.
    const size_t x = size_t((point.x + 540) / 10), y = size_t((960 - point.y) / 10);
    size_t bits = 0;
    // A channel above 127 counts as present, and alpha isn't looked at, so black and nothing both
    // read as ".".
    for (size_t i = 0; i < 3; ++i) bits |= size_t(frame[(y * 108 + x) * 4 + i] > 127) << i;
    return letters[bits];
  }
  // The middle of the screen, a letter every 50 units, from (-225, 125) to (225, -125).
  std::string Middle() const {
    std::string seen;
    for (float y = 125; y > -130; y -= 50) {
      for (float x = -225; x < 230; x += 50) seen += At({x, y});
      seen += '\n';
    }
    return seen;
  }

  Ref<SceneObject> canvas;
  std::vector<uint8_t> frame;
  int errors = 0;
};

TEST_F(DrawingTest, AnImageFillsItsRectangleInItsOwnWay) {
  const std::string none = "..........\n";
  // The object fills the inner eight letters of the inner four rows. Stretched, a pixel of the
  // flag is 100 units, two letters. Sliced, each border keeps one letter and the two middle pixels
  // share the other six. Tiled, the flag has its own size of 200 by 100 and fits in four times.
  // Filled to 0.625, five of eight letters remain.
  const struct {
    const char* name;
    std::function<void(const Ref<Image>& image)> change;
    std::string upper, lower;  // what the two rows in each half of the object show
  } cases[] = {
      {"stretched", [](auto&) {}, ".rrggbbww.\n.rrggbbww.\n", ".wwbbggrr.\n.wwbbggrr.\n"},
      {"sliced", [](auto& i) { i->fill = Image::Fill::Sliced; }, ".rgggbbbw.\n.rgggbbbw.\n",
       ".wbbbgggr.\n.wbbbgggr.\n"},
      {"tiled", [](auto& i) { i->fill = Image::Fill::Tiled; }, ".rgbwrgbw.\n.wbgrwbgr.\n",
       ".rgbwrgbw.\n.wbgrwbgr.\n"},
      {"keeps its aspect",
       [](auto& i) {
         i->fill = Image::Fill::KeepsAspect, i->object->SetSize({200, 200});
       },
       "..........\n...rgbw...\n", "...wbgr...\n..........\n"},
      {"filled to a part", [](auto& i) { i->SetFilledPart(0.625f); }, ".rrggb....\n.rrggb....\n",
       ".wwbbg....\n.wwbbg....\n"},
      {"flipped", [](auto& i) { i->isFlippedX = true; }, ".wwbbggrr.\n.wwbbggrr.\n",
       ".rrggbbww.\n.rrggbbww.\n"},
      {"tinted",
       [](auto& i) {
         i->SetColor({1, 1, 0, 1});
       },
       ".rrgg..yy.\n.rrgg..yy.\n", ".yy..ggrr.\n.yy..ggrr.\n"},
      {"upside down",
       [](auto& i) {
         // The flag looks the same after half a turn, since its lower row is the upper one
         // reversed. Turning just the rows or just the columns would show.
         i->object->SetLocalAngles({0, 0, 180});
       },
       ".rrggbbww.\n.rrggbbww.\n", ".wwbbggrr.\n.wwbbggrr.\n"},
      {"seen from behind",
       [](auto& i) {
         i->object->SetLocalAngles({0, 180, 0});
       },
       ".wwbbggrr.\n.wwbbggrr.\n", ".rrggbbww.\n.rrggbbww.\n"},
      {"twice as far away",
       [](auto& i) {
         // The plane z = 0 lies cameraDistance from the camera, so the same distance again doubles
         // the depth and halves the size to 200 by 100.
         i->object->SetPosition({0, 0, Screen::cameraDistance});
       },
       "..........\n...rgbw...\n", "...wbgr...\n..........\n"},
      {"behind the camera",
       [](auto& i) {
         i->object->SetPosition({0, 0, -2 * Screen::cameraDistance});
       },
       none + none, none + none},
      {"without colours", [](auto& i) { i->SetMaterial(Material::Load("achDesaturated")); },
       ".......ww.\n.......ww.\n", ".ww.......\n.ww.......\n"},
      {"dissolved",
       [](auto& i) {
         i->SetMaterial(Material::Load("goldMat")->Copy());
         i->GetMaterial()->SetFloat("_Fade", 0);
       },
       none + none, none + none},
      {"another picture",
       [](auto& i) {
         i->SetMaterial(Material::Load("spriteRenderMat")->Copy());
         i->GetMaterial()->SetTexture("_MainTex", Sprite::Load("White"));
       },
       ".wwwwwwww.\n.wwwwwwww.\n", ".wwwwwwww.\n.wwwwwwww.\n"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    const auto image = Put("Flag", {400, 200});
    each.change(image);
    Draw();
    EXPECT_EQ(Middle(), none + each.upper + each.lower + none);
    Destroy(image->object);
  }
}

// Cut holds two painted pixels out of four by two. Stretched to 400 by 200, red and green are 100
// units wide each and fill the middle of the lower half. Tiled at 200 by 100, the empty edges come
// back in each tile as gaps.
TEST_F(DrawingTest, EmptyEdgesKeepTheirRoomWithoutBeingDrawn) {
  const std::string none = "..........\n";
  const auto image = Put("Cut", {400, 200});
  EXPECT_EQ(image->GetSprite().Size(), (Vector2{200, 100}));
  Draw();
  EXPECT_EQ(Middle(), none + none + none + "...rrgg...\n...rrgg...\n" + none);
  image->isFlippedX = true;
  Draw();
  EXPECT_EQ(Middle(), none + none + none + "...ggrr...\n...ggrr...\n" + none);
  image->isFlippedX = false;
  image->fill = Image::Fill::Tiled;
  Draw();
  EXPECT_EQ(Middle(), none + none + "..rg..rg..\n" + none + "..rg..rg..\n" + none);
}

TEST_F(DrawingTest, WhatStandsAboveDecides) {
  const auto under = Put("White", {400, 200});
  under->SetColor({1, 0, 0, 1});
  const auto window = SceneObject::New("window", canvas);
  window->SetSize({200, 1000});
  // The insets are left, bottom, right and top. Taking 500 from below and 50 from the right leaves
  // x from -100 to 50 and y from 0 up, so blue shows in three letters of the upper two rows.
  window->Add<RectMask>()->SetInsets(0, 500, 50, 0);
  const auto masked = Put("White", {400, 200}, {}, window);
  masked->SetColor({0, 0, 1, 1});
  Draw();
  EXPECT_EQ(Middle(), "..........\n.rrbbbrrr.\n.rrbbbrrr.\n.rrrrrrrr.\n.rrrrrrrr.\n..........\n");

  const auto group = window->Add<CanvasGroup>();
  group->SetAlpha(0.4f);  // neither colour is half there
  Draw();
  EXPECT_EQ(At({-25, 25}), 'r');
  group->SetAlpha(1);
  // The window comes later in the tree and covers the red image, until a sorting order of its own
  // lifts the image above it.
  under->object->Add<Canvas>()->SetSortingOrder(5);
  Draw();
  EXPECT_EQ(At({-25, 25}), 'r');
}

// As in a collection: hundreds of pictures, a few at a time.
TEST_F(DrawingTest, LeafingThroughManyPicturesTakesLittleMemory) {
  // Starts with nothing loaded, so pictures of earlier tests don't count towards the bytes.
  Renderer::Get().ForgetPictures();
  const auto image = Put("Large/0", {40, 40});
  for (int i = 0; i < many; ++i) {
    image->SetSprite(Sprite::Load("Large/" + std::to_string(i)));
    Draw();
    EXPECT_EQ(At({}), letters[size_t(1 + i % 7)]) << i;
    EXPECT_LT(Renderer::Get().LastFrame().textureBytes, 75'000'000) << i;
  }
}

// They lie where others did, none over one that is seen, and no further sheet is needed for them.
TEST_F(DrawingTest, PicturesMakeRoomForEachOther) {
  Renderer::Get().ForgetPictures();
  Chance::SetSeed(1);
  const auto large = Put("Large/0", {40, 40}, {0, 80});
  size_t bytes = 0;
  List<Ref<Image>> cards;
  for (int i = 0; i < 10; ++i) cards.Add(Put("Card/0", {40, 40}, {float(i) * 50 - 225, 0}));
  // A round asks for one picture of 1000 pixels a side and ten cards between 150 and 575, so the
  // gaps left by earlier rounds seldom fit exactly.
  for (int round = 0; round < 60; ++round) {
    const int shown = Chance::Range(0, many);
    large->SetSprite(Sprite::Load("Large/" + std::to_string(shown)));
    List<int> numbers;
    for (const Ref<Image>& card : cards) {
      numbers.Add(Chance::Range(0, many));
      card->SetSprite(Sprite::Load("Card/" + std::to_string(numbers.Last())));
    }
    Draw();
    EXPECT_EQ(At({0, 80}), letters[size_t(1 + shown % 7)]) << round;
    for (int i = 0; i < cards.Count(); ++i)
      EXPECT_EQ(At({float(i) * 50 - 225, 0}), letters[size_t(1 + numbers[i] % 7)]) << round << ' ' << i;
    // The first round sets the measure; later ones must take exactly as many bytes, whatever they
    // draw.
    if (round == 0) bytes = Renderer::Get().LastFrame().textureBytes;
    EXPECT_EQ(Renderer::Get().LastFrame().textureBytes, bytes) << round;
  }
}

// Eight red pixels beside eight blue ones, and as many rows.
std::string SmallJpeg() {
  constexpr std::string_view digits =
      "ffd8ffe000104a46494600010100000100010000ffdb0043000302020302020303030304030304050805050404050a07"
      "0706080c0a0c0c0b0a0b0b0d0e12100d0e110e0b0b1016101113141515150c0f171816141812141514ffdb0043010304"
      "0405040509050509140d0b0d141414141414141414141414141414141414141414141414141414141414141414141414"
      "1414141414141414141414141414ffc00011080008001003011100021101031101ffc400150001010000000000000000"
      "0000000000000708ffc40014100100000000000000000000000000000000ffc400150101010000000000000000000000"
      "0000000907ffc40014110100000000000000000000000000000000ffda000c03010002110311003f009d10c2a60238c1"
      "d1ffd9";
  std::string file;
  for (size_t i = 0; i < digits.size(); i += 2)
    file += char(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
  return file;
}

std::string Packed(const std::string& bytes) {
  std::string packed(compressBound(bytes.size()), '\0');
  uLongf size = packed.size();
  compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
           bytes.size());
  return packed.substr(0, size);
}

// Builds a PNG chunk: length, name, content, checksum. The length counts the content alone, while
// the checksum covers name and content. Both are written with the highest byte first, as the
// format wants them.
std::string PngPart(const std::string& name, const std::string& content) {
  const auto number = [](uLong value) {
    std::string bytes(4, '\0');
    png_save_uint_32(reinterpret_cast<png_bytep>(bytes.data()), png_uint_32(value));
    return bytes;
  };
  const std::string checked = name + content;
  return number(content.size()) + checked +
         number(crc32(0, reinterpret_cast<const Bytef*>(checked.data()), uInt(checked.size())));
}

TEST_F(DrawingTest, PicturesFromFilesAreShownAndSaved) {
  const auto png = [](int width, int height, const std::vector<uint8_t>& pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width), image.height = png_uint_32(height), image.format = PNG_FORMAT_RGBA;
    std::string file(pixels.size() + 100'000, '\0');
    png_alloc_size_t size = file.size();
    EXPECT_TRUE(png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr));
    return file.substr(0, size);
  };
  const std::string green = png(1, 1, {0, 255, 0, 255});
  const std::string wide = png(4096, 2, std::vector<uint8_t>(4096 * 2 * 4, 255));
  const std::string tooWide = png(4097, 1, std::vector<uint8_t>(4097 * 4, 255));

  const auto image = Put("White", {200, 200});
  const auto shows = [&](const Sprite& sprite, Vector2 at = {}) {
    image->SetSprite(sprite);
    Draw();
    return At(at);
  };
  EXPECT_EQ(shows(Sprite::Decode(green)), 'g');
  EXPECT_EQ(shows(Sprite::Decode(wide)), 'w');
  EXPECT_EQ(image->GetSprite().Size().x, 4096);
  // A decoded picture isn't in the pack, so after this it must be brought back from the pixels its
  // sprite kept.
  Renderer::Get().ForgetPictures();
  EXPECT_EQ(shows(image->GetSprite()), 'w');

  const Sprite photo = Sprite::Decode(SmallJpeg());
  ASSERT_TRUE(photo);
  // Stretched to 200 units, the two colours meet in the middle; 60 units to either side is well
  // clear of that border.
  EXPECT_EQ(shows(photo, {-60, 0}), 'r');
  EXPECT_EQ(shows(photo, {60, 0}), 'b');
  ASSERT_TRUE(photo.SavePng("photo.jpg"));
  std::string saved;
  ASSERT_TRUE(Files::Read("photo.jpg", saved));
  EXPECT_TRUE(saved.starts_with("\x89PNG"));
  EXPECT_EQ(shows(Sprite::Decode(saved), {-60, 0}), 'r');

  // A few bytes that take long to unpack: texts are left out, and pixels behind the last one refused.
  const std::string head = green.substr(0, 33), rest = green.substr(33), much(1'000'000, '\0');
  // The first 33 bytes are the signature of 8 and the header chunk of 25, so another chunk fits in
  // behind them. A zTXt chunk holds a keyword, a zero byte, a zero for the method and the packed
  // text.
  const Sprite wordy = Sprite::Decode(head + PngPart("zTXt", "a" + much.substr(0, 2) + Packed(much)) + rest);
  EXPECT_EQ(shows(wordy), 'g');
  ASSERT_TRUE(wordy.SavePng("wordy.png"));
  ASSERT_TRUE(Files::Read("wordy.png", saved));
  EXPECT_EQ(saved, green);

  std::string paintedOver = SmallJpeg();
  for (int i = 0; i < 100; ++i) paintedOver += "\xff\xda";
  // Some of these begin like proper pictures: one is cut off after 40 bytes, one has a header for
  // a single pixel, which needs five unpacked bytes, but brings a million, and one is whole with
  // ten million blanks behind it. Decode must give an empty sprite for each and log no error, as
  // TearDown compares the count.
  for (const std::string& file :
       {std::string(), std::string("<html>"), tooWide, paintedOver, green.substr(0, 40),
        head + PngPart("IDAT", Packed(much)) + PngPart("IEND", ""), SmallJpeg().substr(0, 150),
        green + std::string(10'000'000, ' ')})
    EXPECT_FALSE(Sprite::Decode(file)) << file.size();
}

TEST_F(DrawingTest, ManyPicturesMasksAndLooksInOneFrame) {
  for (int i = 0; i < many; ++i) {
    Put(("Large/" + std::to_string(i)).c_str(), {40, 40}, {float(i % 6) * 50 - 125, float(i / 6) * 50 - 75});
    if (i % 5 == 0) Draw();  // the sheets grow with pictures already on them
  }
  const auto expectAll = [this] {
    Draw();
    for (int i = 0; i < many; ++i)
      EXPECT_EQ(At({float(i % 6) * 50 - 125, float(i / 6) * 50 - 75}), letters[size_t(1 + i % 7)]) << i;
  };
  expectAll();
  Renderer::Get().ForgetPictures();
  expectAll();

  for (int i = 0; i < 100; ++i) {  // each shows only the left half of its picture, every third is golden
    const auto mask = SceneObject::New("mask", canvas);
    mask->SetSize({40, 40});
    mask->SetAnchoredPosition({float(i % 10) * 100 - 450, float(i / 10) * 60 + 200});
    mask->Add<RectMask>()->SetInsets(0, 0, 20, 0);
    const auto image = Put("White", {80, 40}, {}, mask);
    image->SetColor({0, 1, 0, 1});
    if (i % 3 == 0) image->SetMaterial(Material::Load("goldMat"));
  }
  expectAll();
  for (int i = 0; i < 100; ++i) {
    const Vector2 middle{float(i % 10) * 100 - 450, float(i / 10) * 60 + 200};
    EXPECT_EQ(At(middle + Vector2{-10, 0}), 'g') << i;
    EXPECT_EQ(At(middle + Vector2{10, 0}), '.') << i;
  }
  // Eighteen pictures and a hundred masked images in two looks have to share their draw calls; one
  // call for each mask would already make a hundred.
  EXPECT_LT(Renderer::Get().LastFrame().drawCalls, 10);

  const size_t all = Renderer::Get().LastFrame().textureBytes;
  for (const auto& object : canvas->Children()) Destroy(object);
  Put("Large/3", {40, 40});
  Draw();
  Draw();  // most have not been seen for a frame
  EXPECT_EQ(At({0, 0}), letters[4]);
  EXPECT_LT(Renderer::Get().LastFrame().textureBytes, all / 2);
}

TEST_F(DrawingTest, APictureDissolvesSteadily) {
  const auto image = Put("White", {1000, 1000});
  image->SetMaterial(Material::Load("normalDissolveMat")->Copy());
  // Looks at a grid of 48 by 48 points and counts those that still show something. That is 2304
  // points, so dividing by 23.04 gives per cent.
  const auto left = [&](float fade) {
    image->GetMaterial()->SetFloat("_Fade", fade);
    Draw();
    int count = 0;
    for (float y = -450; y < 500; y += 20)
      for (float x = -450; x < 500; x += 20) count += At({x, y}) != '.';
    return count / 23.04;  // per cent
  };
  EXPECT_EQ(left(1), 100);
  EXPECT_NEAR(left(0.75f), 85, 15);
  EXPECT_NEAR(left(0.5f), 50, 20);
  EXPECT_NEAR(left(0.25f), 15, 15);
  EXPECT_EQ(left(0), 0);
}

struct Letter : Graphic {  // a square of 8 by 8 pixels in a bitmap of 24 by 24
  void Draw(Renderer& renderer) override {
    // The glyph is added once under the key 7 and found again in later frames.
    if (!renderer.HasGlyph(7)) {
      std::vector<uint8_t> pixels;
      for (int y = 0; y < 24; ++y)
        for (int x = 0; x < 24; ++x) {
          // The distance to the border of the square, positive inside. The border itself is 128
          // and a pixel is worth 16: halfway up, column 8 lies half a pixel inside and gives 136,
          // column 7 half a pixel outside and gives 120.
          const float inside = 4 - std::max(std::abs(float(x) - 11.5f), std::abs(float(y) - 11.5f));
          pixels.push_back(uint8_t(Clamp(128 + inside * 16, 0.0f, 255.0f)));
        }
      renderer.AddGlyph(7, {24, 24, pixels.data(), 8});
    }
    const auto corners = object->Corners();
    renderer.DrawGlyph(7, {corners[0], corners[1], corners[2], corners[3]},
                       {{1, 0, 0, 1}, {0, 0, 1, 1}, 3, 0});
  }
};

TEST_F(DrawingTest, LettersHaveAnEdgeAndAnOutline) {
  const auto object = SceneObject::New("letter", canvas);
  object->SetSize({480, 480});  // 20 units a pixel
  object->Add<Letter>();
  Draw();
  std::string row;
  // Takes 24 points, one in the middle of each bitmap pixel: eight red for the square, three blue
  // on either side for the outline, and five empty at each end.
  for (float x = -230; x < 240; x += 20) row += At({x, 0});
  EXPECT_EQ(row, ".....bbbrrrrrrrrbbb.....");
}

TEST_F(DrawingTest, AStrikeIsToldFromTheLetterAndHidesNoMoreOfItThanItself) {
  Content::AddFile("templates/Struck.xml", R"(<templates><object name="Struck" size="1000 1000">
      <Text text="I" isStruck="true" fontSize="800" color="#FFFFFF" outlineColor="#0000FF" outlineWidth="40"/>
    </object></templates>)");
  Create("Struck", canvas);
  Draw();
  std::string letter;
  // Nineteen points down the middle of the letter. The strike takes three of them and white
  // follows directly above and below; blue there would mean that an outline of the strike eats
  // into the letter.
  for (float y = 180; y > -190; y -= 20) letter += At({0, y});
  EXPECT_EQ(letter, "wwwwwwwwwrrrwwwwwww");
  EXPECT_EQ(At({100, -20}), 'r');
}

TEST_F(DrawingTest, AKeptOutlineRunsAroundFaintLettersAndIconsAndNotBelowThem) {
  Content::AddFile("templates/Faint.xml", R"(<templates><object name="Faint" size="1000 1000">
      <Text text="I&lt;sprite=&quot;Card&quot; index=0&gt;" fontSize="600" color="#FFFFFF40" outlineColor="#0000FF"
            outlineWidth="30" keepsOutline="true"/>
    </object></templates>)");
  Create("Faint", canvas);
  Draw();
  // An alpha of 0x40 is a quarter, too little for At, so letter and icon each read as blue, empty,
  // blue. Were the outline drawn below them too, each would be blue right across and the row would
  // shrink to ".b.b.".
  std::string row;
  for (float x = -500; x < 500; x += 10)
    if (const char color = At({x, 0}); row.empty() || row.back() != color) row += color;
  EXPECT_EQ(row, ".b.b.b.b.");
}

TEST_F(DrawingTest, ALineHasNoGapsAtItsBends) {
  const auto object = SceneObject::New("line", canvas);
  const auto line = object->Add<Line>();
  line->width = 60;
  // Sixty units wide, the line covers y from 45 to 105 on its way right and x from 45 to 105 on
  // its way down. It thus fills one row and one column of Middle, which meet at the bend.
  line->SetPoints({{-200, 75}, {75, 75}, {75, -125}});
  Draw();
  EXPECT_EQ(Middle(), "..........\n.wwwwww...\n......w...\n......w...\n......w...\n......w...\n");
  line->sprite = Sprite::Load("Flag");  // four pixels long and two wide: 120 units at this width
  // The flag fits into 360 units three times. A point every 30 units meets each pixel once, and y
  // = 15 lies in its upper row.
  line->SetPoints({{-180, 0}, {180, 0}});
  Draw();
  std::string row;
  for (float x = -165; x < 180; x += 30) row += At({x, 15});
  EXPECT_EQ(row, "rgbwrgbwrgbw");
  line->sprite = Sprite::Load("Ribbon");
  // Only the middle third of Ribbon is painted, so at three times the width it must look like the
  // plain line of 60.
  line->width = 180;
  line->SetPoints({{-200, 75}, {75, 75}, {75, -125}});
  Draw();
  EXPECT_EQ(Middle(), "..........\n.wwwwww...\n......w...\n......w...\n......w...\n......w...\n");
}

// Notes what reaches it, word by word and in order. It also handles drags, so that a finger that
// moves away ends in OnEndDrag; the moves in between aren't noted.
struct Watcher : Component, PointerClickHandler, DragHandler {
  std::string heard;
  void OnPointerClick(const PointerEvent&) override { heard += "click "; }
  void OnDrag(const PointerEvent&) override {}
  void OnEndDrag(const PointerEvent& event) override { heard += event.isCutOff ? "cut off " : "dropped "; }
  void OnPaused() override { heard += "paused "; }
  void OnResumed() override { heard += "resumed "; }
};

TEST_F(DrawingTest, TheWindowPassesOnWhatTheSystemTells) {
  const Ref<Image> plate = Put("White", {200, 200}, {300, 600});
  plate->isHitByPointer = true;
  const auto watcher = plate->object->Add<Watcher>();
  const auto mouse = [](Uint32 type, int x, int y) {  // in the window's 108 by 192 points
    SDL_Event event{};
    event.type = type;
    event.button.button = SDL_BUTTON_LEFT;
    (type == SDL_MOUSEMOTION ? event.motion.x : event.button.x) = x;
    (type == SDL_MOUSEMOTION ? event.motion.y : event.button.y) = y;
    SDL_PushEvent(&event);
  };
  const auto touch = [](Uint32 type, float x, float y) {
    SDL_Event event{};
    event.type = type;
    event.tfinger.fingerId = 1234567;
    // Fingers come as parts of the window from 0 to 1, not in points like the mouse: 0.78 of 1080
    // units is 842 from the left, 302 to the right of the middle and so on the plate.
    event.tfinger.x = x, event.tfinger.y = y;
    SDL_PushEvent(&event);
  };
  const auto expect = [&](const char* heard) {
    Window::HandleEvents();
    Loop::Tick(0.01f);
    EXPECT_EQ(std::exchange(watcher->heard, ""), heard);
  };
  // The point (84, 36) lies 300 units right of the middle and 600 above it, at the centre of the
  // plate.
  mouse(SDL_MOUSEBUTTONDOWN, 84, 36);
  mouse(SDL_MOUSEBUTTONUP, 84, 36);
  expect("click ");
  mouse(SDL_MOUSEBUTTONDOWN, 84, 156);  // as far below the middle
  mouse(SDL_MOUSEBUTTONUP, 84, 156);
  expect("");
  touch(SDL_FINGERDOWN, 0.78f, 0.19f);
  touch(SDL_FINGERMOTION, 0.5f, 0.5f);
  touch(SDL_FINGERUP, 0.5f, 0.5f);
  expect("dropped ");

  touch(SDL_FINGERDOWN, 0.78f, 0.19f);
  touch(SDL_FINGERMOTION, 0.5f, 0.5f);
  expect("");
  SDL_Event event{};
  event.type = SDL_APP_WILLENTERBACKGROUND;
  // SDL calls its event watchers from within SDL_PushEvent, so the pause can arrive without
  // HandleEvents or a frame.
  SDL_PushEvent(&event);
  EXPECT_EQ(watcher->heard, "paused ");  // before the call returns: there may be no next frame
  watcher->heard.clear();
  event.type = SDL_APP_DIDENTERFOREGROUND;
  SDL_PushEvent(&event);
  // The finger was still down when the pause came; its drag must end as cut off, not as dropped,
  // and after the resume.
  expect("resumed cut off ");
}

}  // namespace

// The scale is the smaller of width / 1080 and height / 1920, so the whole canvas fits and the
// longer side gains units. For 1536 by 2048 it is 2048 / 1920, about 1.067, which makes 1440 units
// across.
TEST(ScreenTest, ShowsTheWholeCanvas) {
  const struct {
    Vector2 pixels, units;
  } cases[] = {{{1080, 1920}, {1080, 1920}},
               {{540, 1170}, {1080, 2340}},   // a long phone
               {{1536, 2048}, {1440, 1920}},  // a tablet
               {{1920, 960}, {3840, 1920}}};  // a window on a desk
  for (const auto& each : cases) {
    Screen::Resize(each.pixels);
    EXPECT_EQ(Screen::Size(), each.units);
  }
  Screen::Resize({1080, 1920});
  for (const Vector3& world : {Vector3(0, 0, 0), Vector3(1, -2, 0), Vector3(-3, 2, 4)}) {
    // A point on the screen has no depth, so the way back needs world.z.
    const Vector3 back = Screen::ToWorld(Screen::FromWorld(world), world.z);
    EXPECT_LT((back - world).Length(), 1e-4f);
  }
  // At depth 0 a world unit is 190 canvas units, counted from the middle of the screen.
  EXPECT_EQ(Screen::FromWorld({1, 2, 0}), (Vector2{190, 380}));
}
