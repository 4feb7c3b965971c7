#pragma once

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"

namespace Kestrix::Ads {

// A class of an ad network's library on the device. A failure there harms neither the game nor the other networks.
class NetworkLibrary {
 public:
  explicit NetworkLibrary(const std::string& name) : _class(Engine::JavaObject::Class(name)) {}

  template <class R, class... A>
  R Call(const std::string& operation, const A&... arguments) const {  // a failure is logged and answered neutrally
    try {
      return Ask<R>(operation, arguments...);
    } catch (...) {
      Engine::FrameClock::LogFailure(_class.Name() + "." + operation + " has failed");
      return R();
    }
  }
  template <class R, class... A>
  R Ask(const std::string& operation, const A&... arguments) const {  // for an ad: a failure is its end, and thrown
    return _class.Call<R>(operation, arguments...);
  }

 private:
  const Engine::JavaObject _class;
};

}  // namespace Kestrix::Ads
