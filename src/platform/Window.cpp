/*
 * A window without a screen: each call returns at once, WaitForFrame too.
 */
#include "platform/Window.h"
void Window::Open(const std::string&, Vector2, bool) {}
void Window::HandleEvents() {}
void Window::Show() {}
void Window::WaitForFrame(int) {}
void Window::Close() {}
