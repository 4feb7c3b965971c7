#include "engine/device/Bridge.h"

#include <algorithm>
#include <deque>

#include "engine/core/Frame.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace Engine {

namespace {
constexpr size_t _keptCalls = 10'000;

struct Recorder {
  std::mutex Lock;
  std::deque<BridgeCall> Calls;
  std::unordered_map<std::string, Callback<Any(const BridgeCall&)>> Responses;
  std::unordered_map<std::string, std::vector<Ref<Object>>> Listeners;
};
Recorder& TheRecorder() {
  static Recorder& recorder = *new Recorder();  // other threads may still call while the process ends
  return recorder;
}
}  // namespace

static const ApplicationPart _part(ApplicationPart::Phase::Device, nullptr, [] {
  Recorder& recorder = TheRecorder();
  std::lock_guard lock(recorder.Lock);
  recorder.Calls.clear();
  recorder.Responses.clear();
  recorder.Listeners.clear();
});

Any Bridge::Call(const std::string& name, std::vector<Any> arguments, Any neutral) {
  BridgeCall call{name, std::move(arguments)};
  Callback<Any(const BridgeCall&)> callback;
  {
    Recorder& recorder = TheRecorder();
    std::lock_guard lock(recorder.Lock);
    recorder.Calls.push_back(call);
    if (recorder.Calls.size() > _keptCalls) recorder.Calls.pop_front();
    auto found = recorder.Responses.find(name);
    if (found != recorder.Responses.end()) callback = found->second;
  }
  return callback && !callback.IsDead() ? callback(call) : neutral;
}

void Bridge::CallAsync(const std::string& name, std::vector<Any> arguments, Callback<void(Any)> callback, Any neutral) {
  Any reply = neutral;
  FrameClock::Guard(name + " failed", [&] { reply = Call(name, std::move(arguments), neutral); });
  RunOnMainThread([callback = std::move(callback), reply = std::move(reply)] { callback(reply); }, true);
}

// ---- Calls from outside

void Bridge::Listen(const std::string& name, Ref<Object> listener) {
  Recorder& recorder = TheRecorder();
  std::lock_guard lock(recorder.Lock);
  auto& listeners = recorder.Listeners[name];
  std::erase_if(listeners, [&](const Ref<Object>& known) { return !known || known == listener; });
  listeners.push_back(std::move(listener));
}

static const NamedOperation* FindOperation(const Type& type, std::string name) {
  if (const NamedOperation* found = type.FindOperation(name)) return found;
  if (!name.empty()) name[0] = char(name[0] ^ 0x20);
  return type.FindOperation(name);
}

Any Bridge::Raise(const std::string& name, std::vector<Any> arguments) {
  size_t dot = std::min(name.rfind('.'), name.size());
  std::vector<Ref<Object>> listeners;
  {
    Recorder& recorder = TheRecorder();
    std::lock_guard lock(recorder.Lock);
    auto found = recorder.Listeners.find(name.substr(0, dot));
    if (found != recorder.Listeners.end()) listeners = found->second;
  }
  bool hasListener = false;
  Any response;
  for (const Ref<Object>& listener : listeners) {
    if (!listener) continue;
    const NamedOperation* operation = FindOperation(listener->GetType(), name.substr(std::min(dot + 1, name.size())));
    if (!operation) continue;
    hasListener = true;
    FrameClock::Guard(name + " failed", [&] { response = operation->Call(*listener, arguments); });
  }
  if (!hasListener) Log::Warning("There is no listener for " + name + ".");
  return response;
}

// ---- Responses and recorded calls

void Bridge::SetResponse(const std::string& name, Any response) {
  SetResponder(name, [response = std::move(response)](const BridgeCall&) { return response; });
}
void Bridge::SetResponder(const std::string& name, Callback<Any(const BridgeCall&)> callback) {
  Recorder& recorder = TheRecorder();
  std::lock_guard lock(recorder.Lock);
  recorder.Responses[name] = std::move(callback);
}

std::vector<BridgeCall> Bridge::Calls(std::string_view nameBegins) {
  Recorder& recorder = TheRecorder();
  std::lock_guard lock(recorder.Lock);
  std::vector<BridgeCall> calls;
  std::ranges::copy_if(recorder.Calls, std::back_inserter(calls),
                       [&](const BridgeCall& call) { return call.Name.starts_with(nameBegins); });
  return calls;
}

JavaObject JavaObject::New(const std::string& name, std::vector<Any> arguments) {
  Any made = Bridge::Call(name + ".new", std::move(arguments));
  const JavaObject* object = made.As<JavaObject>();
  return object ? *object : JavaObject(name);
}

}  // namespace Engine
