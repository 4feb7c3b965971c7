// Simulates a machine whose only network interface is the loopback.
#include <gtest/gtest.h>
#include <sched.h>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "engine/net/WebRequest.h"

namespace {

using Engine::Reachability;

TEST(ReachTest, WithoutANetworkOnlyALocalServerIsReachable) {
  if (unshare(CLONE_NEWNET) != 0 && unshare(CLONE_NEWUSER | CLONE_NEWNET) != 0) {
    GTEST_SKIP() << "Only root may take the network away here.";
  }
  unsetenv("DISPLAY");
  const auto reached = [](bool isHeadless, const char* server) {
    Engine::Application app({.IsHeadless = isHeadless});
    if (server) Engine::WebRequest::Route("https://game.example", server);
    app.Frame();
    return Engine::Device().Reachability;
  };
  EXPECT_EQ(reached(false, nullptr), Reachability::None);
  EXPECT_EQ(reached(false, "https://other.example"), Reachability::None);
  EXPECT_EQ(reached(false, "http://127.0.0.1:8080"), Reachability::LocalNetwork);
  // A headless program doesn't check the machine: tests set the value.
  EXPECT_EQ(reached(true, nullptr), Reachability::LocalNetwork);
}

}  // namespace
