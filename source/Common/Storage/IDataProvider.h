#pragma once

#include "engine/core/Object.h"

namespace Quib {

// Manages some of the entries that the device stores.
struct IDataProvider : Engine::Object {
  virtual void Save() = 0;  // to disk at once
  virtual void DeleteAll() = 0;
};

}  // namespace Quib
