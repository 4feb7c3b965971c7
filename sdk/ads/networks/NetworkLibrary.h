#pragma once

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"

namespace Kestrix::Ads {

// Calls a class of an ad network's library on the device.
class NetworkLibrary {
 public:
  explicit NetworkLibrary(const std::string& name) : _class(Engine::JavaObject::Class(name)) {}

  template <class R, class... A>
  R Call(const std::string& operation, const A&... arguments) const {  // logs an exception and returns R()
    try {
      return CallOrThrow<R>(operation, arguments...);
    } catch (...) {
      Engine::FrameClock::LogFailure(_class.Name() + "." + operation + " has failed");
      return R();
    }
  }
  template <class R, class... A>
  R CallOrThrow(const std::string& operation, const A&... arguments) const {  // for ads: passes exceptions on
    return _class.Call<R>(operation, arguments...);
  }

 private:
  const Engine::JavaObject _class;
};

}  // namespace Kestrix::Ads
