#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/DateTime.h"

namespace Kestrix::Pandrel {

struct TestResultSummary {
  std::string TestName;
  int32_t NumberOfSuccesses = 0, NumberOfFailures = 0;
  std::string SummaryMessage;
  Engine::DateTime EndTime;
  std::string ParentName;  // of the test that contains it
};

struct ITestResultsPublisher {
  using Texts = std::vector<std::string>;

  virtual ~ITestResultsPublisher() = default;
  virtual void PublishSuccess(const std::string& testName, float seconds, const std::string& outputFilename,
                              const Texts& logMessages, const std::string& parentName) = 0;
  virtual void PublishError(const std::string& testName, float seconds, const std::string& error,
                            const std::string& outputFilename, const Texts& logMessages,
                            const std::string& parentName) = 0;
  virtual void Shutdown(const Texts& logMessages) = 0;
  virtual void Finish(const std::vector<TestResultSummary>& summaries, const Texts& logMessages) = 0;
};

// Writes result files of one format, unless a build server runs the tests and creates its own.
struct TestResultsPublisher : ITestResultsPublisher {
  static inline bool ForceWrite = false;

  void PublishSuccess(const std::string& testName, float seconds, const std::string& outputFilename,
                      const Texts& logMessages, const std::string& parentName) override;
  void PublishError(const std::string& testName, float seconds, const std::string& error,
                    const std::string& outputFilename, const Texts& logMessages,
                    const std::string& parentName) override;
  void Shutdown(const Texts&) override {}
  void Finish(const std::vector<TestResultSummary>&, const Texts&) override {}

 protected:
  virtual std::string FileExtension() const = 0;  // such as ".txt"
  virtual void WriteSuccess(const std::string& testName, float seconds, const std::string& outputFilename,
                            const Texts& logMessages, const std::string& parentName) = 0;
  virtual void WriteError(const std::string& testName, float seconds, const std::string& error,
                          const std::string& outputFilename, const Texts& logMessages,
                          const std::string& parentName) = 0;

 private:
  std::string OwnFile(const std::string& outputFilename) const;
};

// Writes a single text for all tests: a line for each, and below it the test's message, if there is one.
class SessionSummaryPublisher : public TestResultsPublisher {
 public:
  void Finish(const std::vector<TestResultSummary>& summaries, const Texts& logMessages) override;

 protected:
  std::string FileExtension() const override { return ".txt"; }
  void WriteSuccess(const std::string&, float, const std::string& outputFilename, const Texts&,
                    const std::string&) override {
    _outputFilename = outputFilename;
  }
  void WriteError(const std::string&, float, const std::string&, const std::string& outputFilename, const Texts&,
                  const std::string&) override {
    _outputFilename = outputFilename;
  }

 private:
  std::string _outputFilename;  // the last one
};

// ---- Additional results that a game may provide

struct CustomArtifact {
  virtual ~CustomArtifact() = default;
  std::string Name;
};
struct FileArtifact : CustomArtifact {
  std::string Filename;
};
struct RawArtifact : CustomArtifact {
  Engine::Bytes Content;
};
struct CustomArtifactRegistry {
  static inline Engine::Event<> OnPublishCustomArtifacts;
  static void RaisePublishEvent() { OnPublishCustomArtifacts.Raise(); }
};

struct RunResultLog {
  std::string runId, clientId;
  std::vector<std::string> logMessages;
};
struct PandrelTestSettingDto {
  std::string key, value;
  RECORD(PandrelTestSettingDto)
};

}  // namespace Kestrix::Pandrel
