#pragma once
// What nearly every file needs; precompiled.
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"
#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/object/Routine.h"
