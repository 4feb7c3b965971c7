#pragma once

namespace Morvent {

// Implemented by objects that have to release something before their end: subscriptions, connections, files.
struct IDisposable {
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

}  // namespace Morvent
