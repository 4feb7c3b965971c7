#pragma once

#include "engine/core/Object.h"

namespace Quib {

// Records the analytics events that the running game sends while this object lives: each event with its fields, in the
// order in which they happened. The names of events for Firebase begin with "Firebase".
class AnalyticsLog : public Engine::Object {
 public:
  explicit AnalyticsLog(std::string file);
  ~AnalyticsLog() override;

 private:
  struct List;
  const std::string _file;
  const std::shared_ptr<List> _list;  // the SDK's worker thread may still add events
};

}  // namespace Quib
