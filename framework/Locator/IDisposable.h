#pragma once

namespace Morvent {

// Has something to give back before it goes: subscriptions, connections, files.
struct IDisposable {
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

}  // namespace Morvent
