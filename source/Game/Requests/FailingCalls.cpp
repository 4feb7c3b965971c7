#include "source/Game/Requests/FailingCalls.h"

#include "engine/core/Time.h"
#include "source/Game/Scenes/QuibSceneManager.h"

namespace Quib {

static const QuibSceneManager::ResetStep _newStart(9, [] { FailingCalls::Instance().HandleNewStart(); });

void FailingCalls::HandleAnswer(const std::string& path, bool isError) {
  static constexpr double memory = 600;  // seconds
  if (!isError) return void(_failures.erase(path));
  Failures& failures = _failures[path];
  const double now = Engine::Time::Real();
  if (failures.Start != _start) {
    failures = {.Start = _start, .WereEarlier = failures.Count > 0 && now - failures.LastAt < memory};
  }
  ++failures.Count;
  failures.LastAt = now;
}

bool FailingCalls::IsHopeless(const std::string& path) const {
  static constexpr int32_t attempts = 3;
  const auto known = _failures.find(path);
  if (known == _failures.end()) return false;
  const Failures& failures = known->second;
  return failures.WereEarlier && failures.Start == _start && failures.Count >= attempts;
}

}  // namespace Quib
