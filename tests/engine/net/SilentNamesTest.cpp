// Simulates a name server that doesn't respond. Only the request that needs the name may have to wait.
#include <dlfcn.h>
#include <netdb.h>

#include <cstdio>

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "tests/engine/net/NetTest.h"

using namespace Engine;

static std::atomic<int32_t> _begun = 0, _finished = 0;  // lookups of the silent name

// Replaces the system's function, also for libraries.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* wanted, addrinfo** found) {
  static const auto systemFunction = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  if (std::string_view(name ? name : "") != "silent.test") return systemFunction(name, service, wanted, found);
  ++_begun;
  std::this_thread::sleep_for(std::chrono::seconds(8));
  ++_finished;
  std::fputs("A thread has waited for the name.", stderr);
  return EAI_AGAIN;
}

struct SilentNamesTest : NetTest {
  SilentNamesTest() {
    WebRequest::Route("http://lost", "http://silent.test");
    WebRequest::Route("ws://lost", "ws://silent.test");
  }
};

TEST_F(SilentNamesTest, AnAbortedNameLookupDoesNotDelayOtherRequests) {
  LoopbackServer server;
  server.Serve("/", LoopbackServer::Page{"hi"});
  WebRequest::Route("http://x", server.Address());
  WebRequest lost("GET", "http://lost"), other("GET", "http://x/");
  lost.Send();
  ASSERT_TRUE(Until([] { return _begun >= 1; }));
  lost.Abort();
  const auto response = other.Send();
  EXPECT_TRUE(Until([&] { return response.IsDone(); }));
  EXPECT_EQ(other.Reply().Text(), "hi");
  EXPECT_EQ(_finished, 0);
}

TEST_F(SilentNamesTest, TheProgramEndsWithoutWaitingForNameLookups) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");
  const auto end = [] {
    WebRequest request("GET", "http://lost");
    WebSocket socket;
    request.Send();
    socket.Connect("ws://lost");
    Until([] { return _begun >= 2; });
    ApplicationPart::EndAll();
    std::exit(0);
  };
  EXPECT_EXIT(end(), testing::ExitedWithCode(0), "^$");
}
