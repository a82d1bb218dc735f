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

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/objects/Routine.h"
#include "platform/objects/SceneObject.h"
