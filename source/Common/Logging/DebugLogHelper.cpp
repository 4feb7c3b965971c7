/*
 * Builds the texts of log messages: tags that name the calling methods, summaries of failed
 * requests, and paths of scene objects. For the tags, MethodOf reduces a function signature to a
 * class and a method, RunningMethods applies it to the source location and then to the call stack,
 * and MethodTags joins the results. The functions return strings and write no log themselves, and
 * they keep no state between calls.
 */
#include "source/Common/Logging/DebugLogHelper.h"

#include "client/Request.h"
#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "protocol/envelope.h"
#include "source/Battle/Common/BattleLoggerMessageRouter.h"

namespace Quib {

// ---- The running methods

namespace {
struct Method {
  std::string TypeName, Name;
  bool operator==(const Method&) const = default;
};
}  // namespace

// The class and the operation that a signature names, for a lambda those around it: Store and Buy in "static void
// Quib::(anonymous namespace)::Store::Buy(int)::(lambda)::operator()() const".
static Method MethodOf(std::string signature) {
  static constexpr std::string_view unnamed = "(anonymous namespace)::";
  // These go first, because their '(' would otherwise end the scan below before the class is
  // reached.
  for (size_t at; (at = signature.find(unnamed)) != std::string::npos;) signature.erase(at, unnamed.size());
  std::vector<std::string> names(1);
  int32_t depth = 0;  // inside "Pool<…>" or "Buy[abi:cxx11]"
  for (char c : signature) {
    if (c == '<' || c == '[') ++depth;
    if (c == '>' || c == ']') --depth;
    if (depth > 0 || c == '>' || c == ']') continue;
    if (c == '(') break;
    if (c == ' ') {
      // What stood before a space was a return type or a specifier, so the collected names start
      // afresh.
      names.assign(1, "");
    } else if (c != ':') {
      names.back() += c;
    } else if (!names.back().empty()) {
      // The second ':' of "::" finds an empty name and adds nothing. "void Quib::Store::Buy(int)"
      // thus gives Quib, Store and Buy, of which the last two are returned.
      names.emplace_back();
    }
  }
  // A function outside any class or namespace gets an empty type name.
  return {names.size() > 1 ? names[names.size() - 2] : "", names.back()};
}

// The code that called the helper, then those that had called it, as far as the program can name them.
static std::vector<Method> RunningMethods(const std::source_location& location, size_t count) {
  // The first entry comes from the source location, so a single tag needs no walk through the
  // stack.
  std::vector<Method> methods{MethodOf(location.function_name())};
  if (count <= 1) return methods;
  bool isOutside = false;
  for (const std::string& function : Engine::StackFunctions()) {
    Method method = MethodOf(function);
    if (method.TypeName == "DebugLogHelper") {
      // Frames up to the first one of the helper are its own inner functions, such as this one,
      // and are not listed. From here on, other frames count as callers.
      isOutside = true;
    } else if (isOutside && !method.Name.empty() && method != methods.back() && methods.size() < count) {
      // A method equal to the last one is not added again. The direct caller is already there from
      // the source location, and recursion or a lambda would repeat a name.
      methods.push_back(std::move(method));
    }
  }
  return methods;
}

// Gives an empty text if the object is exactly of the method's class and no other member is named.
static std::string CallerTag(const Method& method, const Engine::Object& caller, std::string_view memberName) {
  std::string typeName = Engine::TypeName(typeid(caller));
  bool isOtherMember = !memberName.empty() && memberName != method.Name;
  if (typeName == method.TypeName && !isOtherMember) return "";
  const Engine::Type& type = caller.GetType();
  // If the described type is that of the object itself, its base is named. Otherwise the
  // description belongs to another class, which then stands as the base.
  const Engine::Type* base = type.Kind() == typeid(caller) ? type.Base() : &type;
  std::string member = memberName.empty() ? "" : "." + std::string(memberName);
  return "[" + typeName + (base ? ":" + base->Name() : "") + member + "] ";
}

// The tags of the methods from `first` on, 0 being the helper's caller; the outermost stands first.
static std::string MethodTags(int32_t first, int32_t count, const std::source_location& location,
                              const Engine::Object* caller = nullptr, std::string_view memberName = "") {
  // A byPassStackLevel below 3 makes `first` negative and so gives no tags at all.
  if (first < 0 || count <= 0) return "";
  // For first = 1 and count = 3, four methods are asked for and those at 1 to 3 are used. A
  // shorter stack gives fewer tags.
  std::vector<Method> methods = RunningMethods(location, size_t(first) + size_t(count));
  std::string tags;
  for (size_t i = size_t(first); i < methods.size(); ++i) {
    std::string tag = "[" + methods[i].TypeName + "." + methods[i].Name + "] ";
    // Only the innermost of the shown methods is paired with the object.
    if (caller && i == size_t(first)) tag += CallerTag(methods[i], *caller, memberName);
    tags.insert(0, tag);
  }
  return tags;
}

// ---- Log lines

static constexpr int32_t _callerLevel = 3;

std::string DebugLogHelper::FormatWithCallerInfo(std::string_view message, bool tagsFirst,
                                                 std::source_location caller) {
  std::optional<int32_t> line;
  if (caller.line() > 0) line = int32_t(caller.line());
  return Battle::BattleDebugFormatHelper::BattleFormatWithCallerInfo(message, MethodOf(caller.function_name()).Name,
                                                                     caller.file_name(), line, tagsFirst);
}

std::string DebugLogHelper::FormatWithMethodCalls(std::string_view message, int32_t callStackLevel,
                                                  int32_t byPassStackLevel, std::source_location location) {
  // The defaults give first = 0 and count = 1, which is the caller alone. With callStackLevel 2
  // and byPassStackLevel 4 they are 1 and 3: the caller is skipped and the three methods around it
  // are named.
  return MethodTags(byPassStackLevel - _callerLevel, callStackLevel + 1, location) + std::string(message);
}

std::string DebugLogHelper::FormatWithMethodCaller(std::string_view message, const Engine::Object& caller,
                                                   int32_t callStackLevel, int32_t byPassStackLevel,
                                                   std::string_view memberName, std::source_location location) {
  return MethodTags(byPassStackLevel - _callerLevel, callStackLevel + 1, location, &caller, memberName) +
         std::string(message);
}

// ---- Requests

std::string DebugLogHelper::FormatErrorResponse(const Client::ErrorResponse* errorResponse,
                                                const Client::TBase* request, std::source_location location) {
  // Without a response, or with one that is no refusal, the type stays a bare " - " and the info
  // stays empty, so the line keeps its form.
  std::string code, type = " - ", info;
  if (errorResponse) code = std::to_string(errorResponse->Code);
  if (errorResponse && errorResponse->IsRefusal()) {
    Client::TECustomErrorType kind = errorResponse->customError->Type;
    type = Engine::EnumName(kind) + " - " + std::to_string(int32_t(kind));
    info = errorResponse->customError->Info;
  }
  // The callers are more helpful than the code that has failed.
  return "StackTrace tags: " + MethodTags(1, 4, location) + "ErrorResponse: Code = '" + code +
         "' | CustomError.Type = '" + type + "' | CustomError.Info = '" + info + "' | Request = '" +
         (request ? request->ToString() : "") + "'";
}

std::string DebugLogHelper::GetRequestInfo(const Client::Request& request) {
  // The trace is the one stored in the request, not the current stack, so it can be printed long
  // after the request was made.
  return "\n\nRequest Type: \n" + Engine::FullTypeName(typeid(request)) + " \n\nMakeRequest() Stack Trace Info: \n" +
         request.MakeRequestStackTrace;
}

// ---- The scene

std::string DebugLogHelper::GetPath(Engine::Ref<Engine::SceneObject> object) {
  if (!object) return "";
  Engine::Ref<Engine::SceneObject> parent = object->Parent();
  // The parents are resolved first, which puts the root at the front.
  return parent ? GetPath(parent) + "/" + object->Name : object->Name;
}

std::string DebugLogHelper::GetPathWithSiblingIndex(Engine::Ref<Engine::SceneObject> object) {
  return "Path = '" + GetPath(object) + "' | SiblingIndex = " + (object ? std::to_string(object->SiblingIndex()) : "");
}

std::string DebugLogHelper::NameOfColor(Engine::Color color) {
  // The names pass through the engine's own parser, so they are compared with its values. The
  // first equal one wins, and any other color is written as '#' and its text form.
  for (const char* name : {"red", "green", "blue", "white", "black", "yellow", "cyan", "magenta", "gray"}) {
    if (Engine::ParseColor(name) == color) return name;
  }
  return "#" + Engine::ColorText(color);
}

}  // namespace Quib
