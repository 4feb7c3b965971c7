#include "engine/core/Log.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

namespace {

TEST(Log, AFailingLogListenerIsReportedOncePerLine) {
  Engine::Log::Clear();
  Engine::Log::Written().Add([](const Engine::LogLine&) { throw Engine::ArgumentError("full"); });
  Engine::Log::Info("a");
  Engine::Log::Info("b");
  std::string lines;
  for (const Engine::LogLine& line : Engine::Log::Lines()) lines += line.Text + "\n";
  EXPECT_EQ(lines, "a\nA log listener failed: ArgumentError: full\nb\nA log listener failed: ArgumentError: full\n");
  Engine::Log::Clear();
}

}  // namespace
