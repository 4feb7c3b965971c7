// A server may return anything, of any length: the game must report an error, and not use up the device's memory.
#include <fstream>

#include "engine/net/WebRequest.h"
#include "source/Common/Environment/QuibServiceConfiguration.h"
#include "tests/engine/net/EndlessServer.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

// Returns the peak memory of this process since the last call, in megabytes. It includes the server, which runs in the
// same process.
int32_t MaxMemory() {
  std::ifstream status("/proc/self/status");
  int32_t kilobytes = 0;
  for (std::string line; std::getline(status, line);) {
    if (line.starts_with("VmHWM:")) kilobytes = std::atoi(line.c_str() + 6);
  }
  std::ofstream("/proc/self/clear_refs") << 5;
  return kilobytes / 1024;
}

std::string PackedGigabyte() {  // consists of zeros
  const Engine::Bytes part = Engine::Gzip(Engine::Bytes(1 << 26));
  std::string packed;
  for (int32_t i = 0; i < 16; ++i) packed.append(part.begin(), part.end());
  return packed;
}

std::string ThreeMegabytesOfEmptyRecords() {
  // The beginning of a list with three million elements.
  std::string response{0x79, char(0xfc), char(0xc0), char(0x8d), char(0xb7), 0x01};
  response.resize(response.size() + 3'000'001);
  return response;
}

struct EndlessResponsesTest : StartedGame {};

TEST_F(EndlessResponsesTest, EndlessResponsesAreErrorsAndTheGameRecovers) {
  const EndlessServer endless;
  LoopbackServer strange;
  strange.Serve("/records", LoopbackServer::Page{ThreeMegabytesOfEmptyRecords()});
  strange.Serve("/packed", LoopbackServer::Page{PackedGigabyte()});
  const std::string terms = "/tos/version";
  const std::string bundles = ContentHost::ListPath(BundleEntry::Types::AssetBundles, Samples::ContentVersion());
  const std::pair<std::string, std::string> cases[] = {
      {terms, endless.Address()}, {terms, strange.Address() + "/records"}, {bundles, strange.Address() + "/packed"}};
  for (const auto& [path, response] : cases) {
    SCOPED_TRACE(response);
    App.reset();
    std::filesystem::remove_all(Folder.Path);
    Start();
    const std::string url = (path == terms ? QuibServiceConfiguration::Instance().APIEndpoint : "https://cdn") + path;
    Engine::WebRequest::Route(url, response);
    MaxMemory();
    const int32_t before = MaxMemory();  // a build with address checks uses several times as much
    bool isReported = false;             // a slow machine needs more time for a gigabyte than the frames wait
    for (int32_t i = 0; i < 12 && !isReported; ++i)
      isReported = App->FramesUntil([] { return Shows("LOADING_ERROR"); });
    EXPECT_TRUE(isReported);
    EXPECT_LT(MaxMemory() - before, 400);
    Engine::WebRequest::Route(url, Server.Content().Address() + path);
    EXPECT_TRUE(GoHome());
  }
}

}  // namespace
}  // namespace Quib
