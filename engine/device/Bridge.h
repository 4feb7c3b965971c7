#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Engine {

struct BridgeCall {
  std::string Name;
  std::vector<Any> Arguments;
};

// Gives access to everything outside the process except files, web and clock: Android classes, vendors' SDKs, the
// store. On a host build every call is recorded and returns what SetResponse or SetResponder has set for it. Without
// that it returns `neutral`, so pass a value with which the game can continue. Thread-safe.
struct Bridge {
  static Any Call(const std::string& name, std::vector<Any> arguments = {}, Any neutral = {});
  // Calls `callback` exactly once, in a later frame, on the main thread.
  static void CallAsync(const std::string& name, std::vector<Any> arguments, Callback<void(Any)> callback,
                        Any neutral = {});
  // Registers a listener for an interface such as "com.x.IAdListener"; its operations are called by name.
  static void Listen(const std::string& name, Ref<Object> listener);
  // Calls "com.x.IAdListener.onLoaded" on all listeners, on the caller's thread; the first letter may be in either
  // case. Returns the last listener's result.
  static Any Raise(const std::string& name, std::vector<Any> arguments = {});
  static void SetResponse(const std::string& name, Any response);                                // for all later calls
  static void SetResponder(const std::string& name, Callback<Any(const BridgeCall&)> callback);  // may throw
  static std::vector<BridgeCall> Calls(std::string_view nameBegins = "");                        // the last 10,000
};

// A Java class, or an instance of one.
class JavaObject {
 public:
  JavaObject() = default;
  static JavaObject Class(const std::string& name) { return JavaObject(name); }
  static JavaObject New(const std::string& name, std::vector<Any> arguments = {});
  static JavaObject Activity() { return JavaObject("Activity"); }
  // Calls "com.x.Y.operation" through the Bridge. Without a result it returns R(), or a JavaObject of that name.
  template <class R = Any, class... A>
  R Call(const std::string& operation, A... arguments) const {
    return Read<R>(operation, {Any(std::move(arguments))...});
  }
  template <class R>
  R Get(const std::string& field) const {
    return Read<R>(field, {});
  }
  const std::string& Name() const { return _name; }
  bool operator==(const JavaObject&) const = default;

 private:
  explicit JavaObject(std::string name) : _name(std::move(name)) {}
  template <class R>
  R Read(const std::string& member, std::vector<Any> arguments) const {
    std::string name = _name + "." + member;
    Any result = Bridge::Call(name, std::move(arguments));
    if constexpr (std::same_as<R, JavaObject>) {
      const JavaObject* object = result.As<JavaObject>();
      return object ? *object : JavaObject(name);  // calls on it are recorded under that name
    } else if constexpr (!std::is_void_v<R>) {
      return result.IsNone() ? R() : FromAny<R>(result);
    }
  }
  std::string _name;
};

}  // namespace Engine
