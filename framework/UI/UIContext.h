#pragma once

#include "framework/Collections/SerializableDictionary.h"

namespace Morvent {

// Named values for the screen that a change of state shows.
class UIContext : public StringStringDictionary {};

}  // namespace Morvent
