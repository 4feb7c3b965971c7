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
  std::unordered_map<std::string, Callback<Any(const BridgeCall&)>> Answers;
  std::unordered_map<std::string, std::vector<Ref<Object>>> Listeners;
};
Recorder& TheRecorder() {
  static Recorder& recorder = *new Recorder();  // other threads may still call while the process ends
  return recorder;
}
}  // namespace

static const ApplicationPart _part(ApplicationPart::Place::Device, nullptr, [] {
  Recorder& recorder = TheRecorder();
  std::lock_guard lock(recorder.Lock);
  recorder.Calls.clear();
  recorder.Answers.clear();
  recorder.Listeners.clear();
});

Any Bridge::Call(const std::string& name, std::vector<Any> arguments, Any neutral) {
  BridgeCall call{name, std::move(arguments)};
  Callback<Any(const BridgeCall&)> answer;
  {
    Recorder& recorder = TheRecorder();
    std::lock_guard lock(recorder.Lock);
    recorder.Calls.push_back(call);
    if (recorder.Calls.size() > _keptCalls) recorder.Calls.pop_front();
    auto found = recorder.Answers.find(name);
    if (found != recorder.Answers.end()) answer = found->second;
  }
  return answer && !answer.IsDead() ? answer(call) : neutral;
}

void Bridge::Ask(const std::string& name, std::vector<Any> arguments, Callback<void(Any)> answer, Any neutral) {
  Any reply = neutral;
  FrameClock::Guard(name + " failed", [&] { reply = Call(name, std::move(arguments), neutral); });
  OnMainThread([answer = std::move(answer), reply = std::move(reply)] { answer(reply); }, true);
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
  bool isHeard = false;
  Any answer;
  for (const Ref<Object>& listener : listeners) {
    if (!listener) continue;
    const NamedOperation* operation = FindOperation(listener->GetType(), name.substr(std::min(dot + 1, name.size())));
    if (!operation) continue;
    isHeard = true;
    FrameClock::Guard(name + " failed", [&] { answer = operation->Call(*listener, arguments); });
  }
  if (!isHeard) Log::Warning("Nobody listens to " + name + ".");
  return answer;
}

// ---- Answers set by tests

void Bridge::Answer(const std::string& name, Any answer) {
  AnswerWith(name, [answer = std::move(answer)](const BridgeCall&) { return answer; });
}
void Bridge::AnswerWith(const std::string& name, Callback<Any(const BridgeCall&)> answer) {
  Recorder& recorder = TheRecorder();
  std::lock_guard lock(recorder.Lock);
  recorder.Answers[name] = std::move(answer);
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
