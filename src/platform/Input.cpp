/*
 * Dispatching and forgetting input both have empty bodies and change nothing.
 */
#include "platform/Input.h"
void Input::Dispatch() {}
void Input::Forget() {}
