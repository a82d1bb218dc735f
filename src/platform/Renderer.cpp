/*
 * One shared renderer, made at the first `Get`; it draws nothing and saves no picture.
 */
#include "platform/Renderer.h"
Renderer& Renderer::Get() {
  static Renderer renderer;
  return renderer;
}
void Renderer::Start() {}
void Renderer::DrawFrame() {}
bool Renderer::SavePicture(const std::string&, int, int) { return false; }
