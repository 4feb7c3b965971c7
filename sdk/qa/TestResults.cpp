#include "sdk/qa/TestResults.h"

#include <filesystem>

#include "engine/core/Frame.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "sdk/core/Utilities.h"

namespace Kestrix::Pandrel {

DESCRIBE(PandrelTestSettingDto, void, key, value);

static const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  CustomArtifactRegistry::OnPublishCustomArtifacts.Clear();
  TestResultsPublisher::ForceWrite = false;
});

static bool IsWriting() { return TestResultsPublisher::ForceWrite || !CommandLineArgsProvider::Contains("-runTests"); }
std::string TestResultsPublisher::OwnFile(const std::string& outputFilename) const {
  return std::filesystem::path(outputFilename).replace_extension(FileExtension());
}
void TestResultsPublisher::PublishSuccess(const std::string& testName, float seconds, const std::string& outputFilename,
                                          const Texts& logMessages, const std::string& parentName) {
  if (IsWriting()) WriteSuccess(testName, seconds, OwnFile(outputFilename), logMessages, parentName);
}
void TestResultsPublisher::PublishError(const std::string& testName, float seconds, const std::string& error,
                                        const std::string& outputFilename, const Texts& logMessages,
                                        const std::string& parentName) {
  if (IsWriting()) WriteError(testName, seconds, error, OwnFile(outputFilename), logMessages, parentName);
}

void SessionSummaryPublisher::Finish(const std::vector<TestResultSummary>& summaries, const Texts&) {
  if (_outputFilename.empty()) return;
  std::string text;
  for (const TestResultSummary& summary : summaries) {
    const std::string indent = summary.ParentName.empty() ? "" : "\t";
    const int32_t passed = summary.NumberOfSuccesses, all = passed + summary.NumberOfFailures;
    const double percentage = passed == all ? 100 : passed * 100.0 / all;
    text += indent + Engine::Format("{0} {1}/{2} ({3:N0} %) passed\n", summary.TestName, passed, all, percentage);
    if (!summary.SummaryMessage.empty()) text += indent + "\t" + summary.SummaryMessage + "\n";
  }
  Engine::Files::Write(_outputFilename, text);
}

}  // namespace Kestrix::Pandrel
