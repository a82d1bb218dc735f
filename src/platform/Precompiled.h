#pragma once
// What nearly every file includes; rebuilt only when one of these changes.
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/Component.h"
#include "platform/Event.h"
#include "platform/Fields.h"
#include "platform/Routine.h"
#include "platform/SceneObject.h"
