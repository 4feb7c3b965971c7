#pragma once

#include <source_location>
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace Engine {
struct SceneObject;
}
namespace Quib::Client {
class Request;
struct ErrorResponse;
struct TBase;
}  // namespace Quib::Client

namespace Quib {

// The formats of the game's log messages.
struct DebugLogHelper {
  // "[Store.cpp] [Buy()] [L 12] response == null", or the tags last.
  static std::string FormatWithCallerInfo(std::string_view message, bool tagsFirst = true,
                                          std::source_location caller = std::source_location::current());

  // "[StoreFacade.Buy] message". callStackLevel: how many outer callers to add, the outermost first. byPassStackLevel:
  // each level above 3 skips one more of the inner ones.
  static std::string FormatWithMethodCalls(std::string_view message, int32_t callStackLevel = 0,
                                           int32_t byPassStackLevel = 3,
                                           std::source_location location = std::source_location::current());
  // "[BaseFacade.Buy] [StoreFacade:BaseFacade] message": the second tag names the class of `caller`, its base class and
  // `memberName`. It is left out if it adds nothing to the first tag.
  static std::string FormatWithMethodCaller(std::string_view message, const Engine::Object& caller,
                                            int32_t callStackLevel = 0, int32_t byPassStackLevel = 3,
                                            std::string_view memberName = "",
                                            std::source_location location = std::source_location::current());

  // A failed request in one line. Either may be null.
  static std::string FormatErrorResponse(const Client::ErrorResponse* errorResponse,
                                         const Client::TBase* request = nullptr,
                                         std::source_location location = std::source_location::current());
  static std::string GetRequestInfo(const Client::Request& request);  // its class, and who made it

  static std::string GetPath(Engine::Ref<Engine::SceneObject> object);  // "Root/Shop/Buy"
  static std::string GetPathWithSiblingIndex(Engine::Ref<Engine::SceneObject> object);
  static std::string NameOfColor(Engine::Color color);
};

}  // namespace Quib
