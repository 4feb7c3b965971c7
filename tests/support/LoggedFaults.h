#pragma once

#include "engine/core/Log.h"

namespace Quib {

// Returns all errors since the log was cleared, one per line: EXPECT_EQ(LoggedFaults(), "").
inline std::string LoggedFaults() {
  std::string faults;
  for (const Engine::LogLine& line : Engine::Log::Lines()) {
    const bool isFault = line.Level == Engine::Severity::Error || line.Level == Engine::Severity::Exception;
    if (isFault) faults += line.Text + "\n";
  }
  return faults;
}

}  // namespace Quib
