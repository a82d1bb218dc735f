#include "platform/device/Window.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <cstdlib>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/base/Log.h"
#include "platform/base/Ref.h"
#include "platform/device/Loop.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/App.h"
#include "platform/objects/Stage.h"
#include "platform/touch/Input.h"
#include "platform/touch/TextInput.h"

namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool isOnScreen = false, isHidden = false;
Held<Kept> keyboard;  // listens while the window is open
std::chrono::steady_clock::time_point nextFrame;

// Touches by their place in Input: a finger keeps its number from press to release.
constexpr SDL_FingerID none = -1;
std::array<SDL_FingerID, 10> fingers;
bool isMouseDown = false;

void MeasureScreen() {
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window, &width, &height);
  float dotsPerInch = 0;
  if (SDL_GetDisplayDPI(std::max(0, SDL_GetWindowDisplayIndex(window)), &dotsPerInch, nullptr, nullptr) != 0)
    dotsPerInch = 96;
  Screen::Resize({float(width), float(height)}, dotsPerInch);
}

Vector2 ToScreen(float partX, float partY) {  // parts of the window, from its upper left corner
  const Vector2 size = Screen::Size();
  return {(partX - 0.5f) * size.x, (0.5f - partY) * size.y};
}

Vector2 MouseAt(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  return ToScreen((float(x) + 0.5f) / float(width), (float(y) + 0.5f) / float(height));
}

void CutOffAll() {
  for (size_t i = 0; i < fingers.size(); ++i)
    if (std::exchange(fingers[i], none) != none) Input::CutOff(int(i));
  if (std::exchange(isMouseDown, false)) Input::CutOff();
}

void HandleTouch(const SDL_TouchFingerEvent& touch) {
  const bool isNew = touch.type == SDL_FINGERDOWN;
  const auto slot = std::find(fingers.begin(), fingers.end(), isNew ? none : touch.fingerId);
  if (slot == fingers.end()) return;
  const int finger = int(slot - fingers.begin());
  const Vector2 at = ToScreen(touch.x, touch.y);
  if (isNew) {
    *slot = touch.fingerId;
    Input::Press(at, finger);
  } else if (touch.type == SDL_FINGERMOTION) {
    Input::Move(at, finger);
  } else {
    *slot = none;
    Input::Release(at, finger);
  }
}

void HandleKey(const SDL_KeyboardEvent& key) {
  switch (key.keysym.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      if (!key.repeat) Input::PressBack();  // one that is held closes one thing, not all
      return;
    case SDLK_BACKSPACE:
      return Input::EraseLetter();
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Input::Submit();
    default:
      return;
  }
}

void HandleWindow(const SDL_WindowEvent& event) {
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
      MeasureScreen();
      return Stage::PictureChanged();
    case SDL_WINDOWEVENT_EXPOSED:
      return Stage::PictureChanged();
    case SDL_WINDOWEVENT_FOCUS_LOST:
      return CutOffAll();
    case SDL_WINDOWEVENT_LEAVE:  // the mouse hovers over nothing
      if (!isMouseDown) Input::Move({1e6f, 1e6f});
      return;
    case SDL_WINDOWEVENT_MINIMIZED:
      isHidden = true;
      return Loop::Pause();
    case SDL_WINDOWEVENT_RESTORED:
      if (std::exchange(isHidden, false)) Loop::Resume();
      return;
    default:
      return;
  }
}

void Handle(const SDL_Event& event) {
  constexpr float wheelStep = 90;  // canvas units a notch
  switch (event.type) {
    case SDL_QUIT:
      return App::Quit();
    case SDL_WINDOWEVENT:
      return HandleWindow(event.window);
    case SDL_MOUSEBUTTONDOWN:
      if (event.button.button != SDL_BUTTON_LEFT) return;
      isMouseDown = true;
      SDL_CaptureMouse(SDL_TRUE);  // a drag that leaves the window still ends
      return Input::Press(MouseAt(event.button.x, event.button.y));
    case SDL_MOUSEBUTTONUP:
      if (event.button.button != SDL_BUTTON_LEFT || !std::exchange(isMouseDown, false)) return;
      SDL_CaptureMouse(SDL_FALSE);
      return Input::Release(MouseAt(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      return Input::Move(MouseAt(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL:
      return Input::Scroll({event.wheel.preciseX * wheelStep, event.wheel.preciseY * wheelStep});
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return HandleTouch(event.tfinger);
    case SDL_KEYDOWN:
      return HandleKey(event.key);
    case SDL_TEXTINPUT:
      return Input::Type(event.text.text);
    case SDL_APP_DIDENTERFOREGROUND:
      isHidden = false;
      MeasureScreen();
      return Loop::Resume();
    case SDL_RENDER_DEVICE_RESET:  // the phone has taken the graphics context away and given a new one
      return Renderer::Get().Start();
    default:
      return;
  }
}

// In its title and the task bar.
void ShowIcon() {
  const Picture* const icon = Pictures::Find("App/windowIcon");
  if (!icon || icon->index < 0) return;
  std::vector<uint8_t> pixels = Pictures::Pack().Unpack(*icon);
  SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(
      pixels.data(), icon->width, icon->height, 32, icon->width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

// For a text field at that place on the screen: the system keeps it in sight.
void OpenKeyboard(const Rect& field) {
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  const Vector2 size = Screen::Size();
  const float scale = float(width) / size.x;
  const SDL_Rect rect{int((field.x + size.x / 2) * scale), int((size.y / 2 - field.Top()) * scale),
                      int(field.width * scale), int(field.height * scale)};
  SDL_SetTextInputRect(&rect);
  SDL_StartTextInput();
}

struct {
  std::mutex mutex;
  std::condition_variable hasCome;
  bool isNew = false;
} press;

// Heard inside the system's own call, on whatever thread: after it the loop may never run again.
int WatchEvents(void*, SDL_Event* event) {
  if (event->type == SDL_FINGERDOWN) {
    const std::lock_guard lock(press.mutex);
    press.isNew = true;
    press.hasCome.notify_one();
  }
  if (event->type == SDL_APP_WILLENTERBACKGROUND || event->type == SDL_APP_TERMINATING) {
    isHidden = true;
    CutOffAll();
    Loop::Pause();
  }
  return 0;
}

[[noreturn]] void ThrowNoWindow() {
  const std::string why = SDL_GetError();
  Window::Close();
  throw Gone("no window can be opened: " + why);
}

}  // namespace

bool Window::HasDisplay() {
#if defined(__linux__) && !defined(__ANDROID__)
  return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
#else
  return true;
#endif
}

void Window::Open(const std::string& title, Vector2 pixels, bool isOffScreen) {
  isOnScreen = !isOffScreen;
  if (isOffScreen) {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // Ctrl+C ends it: no events are handled there
  }
  for (const auto& [hint, value] :
       {std::pair(SDL_HINT_OPENGL_ES_DRIVER, "1"), std::pair(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"),
        std::pair(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"), std::pair(SDL_HINT_ORIENTATIONS, "Portrait"),
        std::pair(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1"), std::pair(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1")})
    SDL_SetHint(hint, value);
  if (SDL_Init(SDL_INIT_VIDEO) != 0) ThrowNoWindow();
  for (const auto& [attribute, value] :
       {std::pair(SDL_GL_CONTEXT_PROFILE_MASK, int(SDL_GL_CONTEXT_PROFILE_ES)),
        std::pair(SDL_GL_CONTEXT_MAJOR_VERSION, 3), std::pair(SDL_GL_CONTEXT_MINOR_VERSION, 0),
        std::pair(SDL_GL_DEPTH_SIZE, 0), std::pair(SDL_GL_STENCIL_SIZE, 0),
        std::pair(SDL_GL_DOUBLEBUFFER, 1)})
    SDL_GL_SetAttribute(attribute, value);
  if (SDL_GL_LoadLibrary(nullptr) != 0) ThrowNoWindow();

  // On a desk the window leaves room around it, in the shape that was asked for.
  SDL_Rect room{0, 0, int(pixels.x), int(pixels.y)};
  if (!isOffScreen) SDL_GetDisplayUsableBounds(0, &room);
  const float fit =
      isOffScreen ? 1 : std::min({1.0f, float(room.h) * 0.9f / pixels.y, float(room.w) / pixels.x});
  const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                            int(pixels.x * fit), int(pixels.y * fit), flags);
  if (!window) ThrowNoWindow();
  context = SDL_GL_CreateContext(window);
  if (!context) ThrowNoWindow();
  SDL_GL_SetSwapInterval(isOffScreen ? 0 : 1);
  if (!isOffScreen) {
    SDL_SetWindowMinimumSize(window, 270, 480);
    ShowIcon();
  }
  fingers.fill(none);
  SDL_AddEventWatch(WatchEvents, nullptr);
  keyboard = New<Kept>();
  TextInput::onKeyboardNeeded.Join(keyboard.Get(), OpenKeyboard);
  TextInput::onKeyboardDone.Join(keyboard.Get(), SDL_StopTextInput);
  MeasureScreen();
}

void Window::HandleEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) Handle(event);
}

void Window::Show() {
  SDL_GL_SwapWindow(window);
  if (!isOnScreen) glFinish();  // nothing waits for a screen here: undrawn frames would pile up in memory
}

// SDL can't sleep until an event comes on every system; where it can't, it would look a thousand times a
// second. There a finger that comes down wakes the loop, and everything else waits for the next frame.
static bool WaitForEvent(SDL_Event& event, int milliseconds) {
  static const std::string_view system = SDL_GetCurrentVideoDriver();
  if (system == "x11" || system == "wayland" || system == "windows" || system == "cocoa")
    return SDL_WaitEventTimeout(&event, milliseconds);
  std::unique_lock lock(press.mutex);
  if (!press.hasCome.wait_for(lock, std::chrono::milliseconds(milliseconds), [] { return press.isNew; }))
    return false;
  press.isNew = false;
  lock.unlock();
  constexpr int sureToBeThere = 10;  // it was heard of before it was queued, after others
  while (SDL_WaitEventTimeout(&event, sureToBeThere)) {
    if (event.type == SDL_FINGERDOWN) return true;
    Handle(event);
  }
  return false;
}

void Window::WaitForFrame(int framesPerSecond) {
  using namespace std::chrono;
  const auto length = duration_cast<steady_clock::duration>(duration<double>(1.0 / framesPerSecond));
  const auto due = nextFrame;
  for (auto now = steady_clock::now(); now < due; now = steady_clock::now()) {
    const int whole = int(duration_cast<milliseconds>(due - now).count());
    SDL_Event event;
    if (whole == 0) {
      std::this_thread::sleep_until(due);
    } else if (WaitForEvent(event, whole)) {
      Handle(event);
      if (event.type == SDL_FINGERDOWN || event.type == SDL_MOUSEBUTTONDOWN) break;  // answered at once
    }
  }
  nextFrame = std::max(due + length, steady_clock::now() + length / 2);
}

void Window::Close() {
  keyboard = nullptr;
  SDL_DelEventWatch(WatchEvents, nullptr);
  Renderer::Get().Stop();
  if (context) SDL_GL_DeleteContext(std::exchange(context, nullptr));
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  // The process ends next. The graphics driver is left to the system: unloading it loses what it had
  // allocated.
}
