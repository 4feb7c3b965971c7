/*
 * Checks how SegmentationService merges the server's player variables with the ones it knows. Each
 * round serves one page, initializes the service again and reads the values.
 */
#include "source/Game/Services/SegmentationService.h"

#include "protocol/content_versions.h"
#include "tests/support/GameServer.h"

namespace Quib::Client {
namespace {

struct SegmentationServiceTest : GameServerTest {
  SegmentationService Variables;

  void Initialize(Page page) {
    Server.Serve("/segmentation/getDefaultPlayerVariables", std::move(page));
    Variables.Initialize();
    // Also holds for a repeated start: old values don't count as ready while a new answer is
    // pending.
    EXPECT_FALSE(Variables.Ready());
    EXPECT_TRUE(Until([&] { return Variables.Ready(); }));
  }
};

TEST_F(SegmentationServiceTest, ServerValuesReplaceKnownOnes) {
  // A server error still makes the service ready, with its built-in values.
  Initialize({"", 500});
  EXPECT_TRUE(Variables.GetAsBool("CLIENT_ENABLE_REQUEST_QUEUE"));
  Initialize({""});
  EXPECT_EQ(Variables.GetAsFloat("CLIENT_OPTIMUM_SERVER_RESPONSE_SECONDS"), 2);

  TListPlayerVariablesResponse response;
  response.SegmentationVariables = {
      {"CLIENT_ENABLE_REQUEST_QUEUE", "no"}, {"CLIENT_OPTIMUM_SERVER_RESPONSE_SECONDS", "3.5"}, {"NEW", "1"}};
  Initialize({ResponseBody(response)});
  EXPECT_FALSE(Variables.GetAsBool("CLIENT_ENABLE_REQUEST_QUEUE"));
  EXPECT_EQ(Variables.GetAsFloat("CLIENT_OPTIMUM_SERVER_RESPONSE_SECONDS"), 3.5f);
  // Names the service doesn't know are dropped, so "NEW" reads as nothing, or 0 as a number,
  // despite the "1" sent.
  EXPECT_TRUE(Variables.Get("NEW").IsNone());
  EXPECT_EQ(Variables.GetAsFloat("NEW"), 0);
}

}  // namespace
}  // namespace Quib::Client
