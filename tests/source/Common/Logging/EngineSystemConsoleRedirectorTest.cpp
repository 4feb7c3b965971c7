/*
 * Text written through the C++ streams and C stdio is redirected to the engine log, and the
 * resulting entries are compared by severity. The streams are saved before the redirect and put
 * back at the end of an inner block, so the final comparisons run with normal output and can print
 * a failure. The log outlives a test, which is why both tests clear it first.
 */
#include "source/Common/Logging/EngineSystemConsoleRedirector.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <iostream>
#include <thread>

#include "engine/core/Log.h"

using namespace Quib;

namespace {
// Restores the test's own output afterwards.
struct KeptStreams {
  ~KeptStreams() {
    stdout = Out;
    stderr = Error;
    std::cout.rdbuf(CppOut);
    std::cerr.rdbuf(CppError);
    std::clog.rdbuf(CppLog);
  }
  // The initialisers save the streams as they are at construction, so this object must be built
  // before Redirect is called.
  std::FILE *Out = stdout, *Error = stderr;
  std::streambuf *CppOut = std::cout.rdbuf(), *CppError = std::cerr.rdbuf(), *CppLog = std::clog.rdbuf();
};

std::vector<std::string> Logged(Engine::Severity level) {
  std::vector<std::string> texts;
  for (const auto& line : Engine::Log::Lines()) {
    if (line.Level == level) texts.push_back(line.Text);
  }
  return texts;
}
}  // namespace

TEST(EngineSystemConsoleRedirectorTest, EachWriteIsOneEntry) {
  Engine::Log::Clear();
  {
    KeptStreams kept;
    EngineSystemConsoleRedirector::Redirect(EConsoleRedirect::Error);
    std::cerr << "low memory";
    std::cerr << 1024;
    std::clog << "late";
    std::fprintf(stderr, "%d of %s", 3, "five");
    // Only the error side is redirected so far, and std::clog counts as part of it, so nothing may
    // have arrived as Info.
    EXPECT_EQ(Logged(Engine::Severity::Info).size(), 0u);
    const std::FILE* file = stderr;
    EngineSystemConsoleRedirector::Redirect(EConsoleRedirect::Out | EConsoleRedirect::Error);
    EXPECT_EQ(stderr, file);  // a reset of the game opens no new one
    std::cout << "hello";
    std::fputs("world", stdout);
    std::cerr << "both";
  }
  // No write ends in a newline, yet each is an entry of its own. "both" appears once, so the
  // second Redirect did not stack on the first.
  EXPECT_EQ(Logged(Engine::Severity::Error),
            (std::vector<std::string>{"low memory", "1024", "late", "3 of five", "both"}));
  EXPECT_EQ(Logged(Engine::Severity::Info), (std::vector<std::string>{"hello", "world"}));
}

TEST(EngineSystemConsoleRedirectorTest, ThreadsDoNotMixTheirOutput) {
  Engine::Log::Clear();
  {
    KeptStreams kept;
    EngineSystemConsoleRedirector::Redirect(EConsoleRedirect::Out);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i) {
      threads.emplace_back([i] {
        for (int line = 0; line < 100; ++line) std::cout << 11111 * (i + 1);
      });
    }
    for (auto& thread : threads) thread.join();
  }
  std::map<std::string, int> counts;
  for (const std::string& text : Logged(Engine::Severity::Info)) ++counts[text];
  // The threads print 11111, 22222, 33333 and 44444. Two writes run together, such as
  // "1111122222", would add a key of their own and lower the other counts.
  EXPECT_EQ(counts, (std::map<std::string, int>{{"11111", 100}, {"22222", 100}, {"33333", 100}, {"44444", 100}}));
}
