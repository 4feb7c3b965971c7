#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Engine {

struct BridgeCall {
  std::string Name;
  std::vector<Any> Arguments;
};

// The way to everything outside the process that is not file, web or clock: Android classes, vendors' SDKs, the store.
// Here every call is recorded, and gets the answer that somebody has set, such as the window or a test; without one it
// gets the caller's `neutral` value: choose it so that the game goes on. Any thread.
struct Bridge {
  static Any Call(const std::string& name, std::vector<Any> arguments = {}, Any neutral = {});
  // Answered exactly once, in a later frame, on the main thread.
  static void Ask(const std::string& name, std::vector<Any> arguments, Callback<void(Any)> answer, Any neutral = {});
  // "com.x.IAdListener": the listener's operations are called by name.
  static void Listen(const std::string& name, Ref<Object> listener);
  // "com.x.IAdListener.onLoaded", on the caller's thread; first letter in either case. The last listener's answer.
  static Any Raise(const std::string& name, std::vector<Any> arguments = {});
  static void Answer(const std::string& name, Any answer);                                   // from now on
  static void AnswerWith(const std::string& name, Callback<Any(const BridgeCall&)> answer);  // may throw
  static std::vector<BridgeCall> Calls(std::string_view nameBegins = "");                    // the last 10,000
};

// A class of the device's, or an instance of one.
class JavaObject {
 public:
  JavaObject() = default;
  static JavaObject Class(const std::string& name) { return JavaObject(name); }
  static JavaObject New(const std::string& name, std::vector<Any> arguments = {});
  static JavaObject Activity() { return JavaObject("Activity"); }
  template <class R = Any, class... A>
  R Call(const std::string& operation, A... arguments) const {  // "com.x.Y.operation" through the Bridge; neutral: R()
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
      return object ? *object : JavaObject(name);  // what is called on it is recorded below that name
    } else if constexpr (!std::is_void_v<R>) {
      return result.IsNone() ? R() : FromAny<R>(result);
    }
  }
  std::string _name;
};

}  // namespace Engine
