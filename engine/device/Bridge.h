#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Engine {

// section 5
struct BridgeCall {
  std::string Name;
  std::vector<Any> Arguments;
};
struct Bridge {  // any thread
  static Any Call(const std::string& name, std::vector<Any> arguments = {}, Any neutral = {});
  static void Ask(const std::string& name, std::vector<Any> arguments, Callback<void(Any)> answer,
                  Any neutral = {});  // answered exactly once, in a later frame, on the main thread
  static void Listen(const std::string& name,
                     Ref<Object> listener);  // "com.x.IAdListener": its operations are called by name
  static void Raise(const std::string& name,
                    std::vector<Any> arguments =
                        {});  // "com.x.IAdListener.onLoaded", on the caller's thread; first letter in either case
  static void Answer(const std::string& name, Any answer);                                   // from now on
  static void AnswerWith(const std::string& name, Callback<Any(const BridgeCall&)> answer);  // may throw
  static std::vector<BridgeCall> Calls(std::string_view nameBegins = "");
};
struct JavaObject {  // a class or an instance; released by its destructor
  static JavaObject Class(const std::string& name);
  static JavaObject New(const std::string& name, std::vector<Any> arguments = {});
  static JavaObject Activity();
  template <class R = Any, class... A>
  R Call(const std::string& operation, A... arguments) const;  // "com.x.Y.operation" through the Bridge; neutral: R()
  template <class R>
  R Get(const std::string& field) const;
};

}  // namespace Engine
