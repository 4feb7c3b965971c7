// Tests which recorded response a request of the tutorial gets, and how a recording grows.
#include "client/PlatformService.h"
#include "engine/files/Files.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/endpoints/platform.h"
#include "protocol/player_models.h"
#include "source/Common/Util/SerializationHelper.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Features/Tutorial/Unused/TutorialModelsContentData.h"
#include "source/Game/Services/CallListeners.h"
#include "tests/support/OwnedItems.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

using Manager = TutorialRequestManager;
using Client::ListPlayerModelsByIds;
using Client::TListPlayerModelsByIdsRequest;

std::shared_ptr<Client::Request> Request(const std::string& id) {
  TListPlayerModelsByIdsRequest request;
  if (!id.empty()) request.PlayerModelIds = {id};
  return MakeCall<ListPlayerModelsByIds>(std::make_shared<const TListPlayerModelsByIdsRequest>(request));
}

TEST(TutorialRecordingTest, RecordingsAreFoundByStableHashes) {
  EXPECT_EQ(Manager::HashOf(""), 371857150);
  EXPECT_EQ(Manager::HashOf("a"), 372029373);
  EXPECT_EQ(Manager::HashOf("/playermodel/listPlayerModels"), 1549746221);
  EXPECT_EQ(Manager::HashOf("Frühling"), -1462385070);
  EXPECT_EQ(Manager::HashOf(std::string("a\0b", 3)), Manager::HashOf("a"));

  const auto call = Request("gold");
  const int32_t path = Manager::GetRequestPathHash(*call), data = Manager::GetRequestDataHash(*call);
  EXPECT_EQ(path, Manager::HashOf("/playermodel/listPlayerModelsByIds"));
  call->BasePath = "https://game.example";  // wherever the server is
  EXPECT_EQ(Manager::GetRequestPathHash(*call), path);
  EXPECT_NE(data, Manager::GetRequestDataHash(*Request("gems")));
  EXPECT_EQ(Manager::GetRequestDataHash(*MakeCall<Client::ListSharedModels>(std::shared_ptr<const Client::TBase>())),
            0);
}

// A response that was recorded in a step: its moment, the request, its time. Tests identify it by its index.
struct RecordedResponse {
  int32_t Step, Moment;
  std::string Requested;
  int64_t Time = 0;
};
struct Search {
  const char* Name;
  std::vector<RecordedResponse> Responses;
  int32_t Step, Moment;
  int32_t Found;  // -1 if there is none
};
struct TutorialSearchTest : testing::TestWithParam<Search> {};

TutorialRequestLoader LoaderOf(const std::vector<RecordedResponse>& responses) {
  TutorialRequestData recording;
  for (const RecordedResponse& response : responses) {
    const auto call = Request(response.Requested);
    recording.TutorialRequests.push_back({.TutorialStepKey = response.Step,
                                          .TutorialSubstep = response.Moment,
                                          .PathHash = Manager::GetRequestPathHash(*call),
                                          .DataHash = Manager::GetRequestDataHash(*call),
                                          .RequestBytesIndex = int32_t(recording.TutorialRequests.size()),
                                          .ServerTime = response.Time});
  }
  return TutorialRequestLoader(std::move(recording));
}

TEST_P(TutorialSearchTest, TheBestRecordedResponseIsFound) {
  const Search& search = GetParam();
  const TutorialRequestLoader loader = LoaderOf(search.Responses);
  const auto found = loader.SearchBestRequest(*Request("gold"), search.Step, search.Moment);
  EXPECT_EQ(found ? found->RequestBytesIndex : -1, search.Found);
}
INSTANTIATE_TEST_SUITE_P(
    All, TutorialSearchTest,
    testing::Values(Search{"NothingRecorded", {}, 1, 0, -1},
                    Search{"TheSameRequestHoweverFar", {{1, 3, "gems"}, {1, 9, "gold"}, {1, 3, "wood"}}, 1, 3, 1},
                    Search{"TheNearestMoment", {{1, 0, "gems"}, {1, 4, "gems"}, {1, 2, "gems"}}, 1, 3, 1},
                    Search{"OfTwoTheEarlier", {{1, 4, "gold"}, {1, 2, "gold"}}, 1, 3, 0},
                    Search{"AnotherStepOnlyForTheSame", {{1, 0, "gems"}, {3, 0, "gems"}, {2, 0, "wood"}}, 1, 0, 0},
                    Search{"NeighboursWithOtherRequests", {{2, 0, "gems"}, {4, 0, "gems"}}, 3, 0, -1},
                    Search{"TheNextStepBeforeTheLast", {{2, 0, "gold"}, {4, 0, "gold"}, {9, 0, "gems"}}, 3, 0, 1}),
    [](const auto& info) { return info.param.Name; });

struct TutorialRequestLoaderTest : OwnedItemsTest {};

TEST_F(TutorialRequestLoaderTest, RecordedResponsesNeverGoBackInTime) {
  TutorialRequestLoader loader = LoaderOf({{1, 0, "gold", 50}, {1, 0, "gems", 70}, {1, 0, "gold", 70}});
  EXPECT_EQ(loader.GetStoredRequest(*Request("gold"))->RequestBytesIndex, 0);
  EXPECT_EQ(loader.GetStoredRequest(*Request("gold"))->RequestBytesIndex, 0);
  EXPECT_EQ(loader.GetStoredRequest(*Request("gems"))->RequestBytesIndex, 1);
  EXPECT_EQ(loader.GetStoredRequest(*Request("gold"))->RequestBytesIndex, 2);
}

TEST(TutorialRecordingTest, EachBodyIsStoredOnceUntilItsLastCallIsRemoved) {
  TutorialRequestData recording;
  const std::vector<Engine::Bytes> bodies{{1}, {}, {2, 3}, {1}, {4}};
  for (const Engine::Bytes& body : bodies) {
    recording.TutorialRequests.push_back({.RequestBytesIndex = recording.GetBytesIndex(body)});
  }
  const auto reported = [&] {
    std::string text;
    for (const auto& one : recording.TutorialRequests) {
      const Engine::Bytes& body = recording.RequestBytesList.at(size_t(one.RequestBytesIndex)).requestBytes;
      text += std::to_string(body.empty() ? 0 : body[0]);
    }
    return text + " " + std::to_string(recording.RequestBytesList.size());
  };
  EXPECT_EQ(reported(), "10214 4");
  recording.RemoveRequestAt(0);
  EXPECT_EQ(reported(), "0214 4");
  recording.RemoveRequestAt(2);
  EXPECT_EQ(reported(), "024 3");
  recording.RemoveRequestAt(0);
  EXPECT_EQ(reported(), "24 3");
}

TEST(TutorialModelsFileTest, TheWholeTutorialIsStoredInOneFile) {
  TutorialModelsContentData file{.StepsData = R"({"TutorialVersion": "7", "StepConfigList": [{"Key": 3}]})"};
  TutorialRequestData recording{.AccountId = "ann", .RequestBytesList = {{}, {{1, 2}}}};
  recording.TutorialRequests.push_back({.TutorialStepKey = 3, .RequestBytesIndex = 1, .ServerTime = 1LL << 40});
  file.RequestsData = SerializationHelper::SerializeObject(recording, false);
  TestFolder folder;
  const std::string path = folder.Path + "/ftue_models.json";
  Engine::Files::Write(path, SerializationHelper::SerializeObject(file, true));
  const auto content = TutorialModelsContentData::LoadFromJson(path);
  EXPECT_EQ(content->TutorialVersion, "7");
  EXPECT_EQ(content->StepConfigList.at(0).Key, 3);
  EXPECT_EQ(content->RequestData.RequestBytesList.at(1).requestBytes, (Engine::Bytes{1, 2}));
  EXPECT_EQ(content->RequestData.TutorialRequests.at(0).ServerTime, 1LL << 40);
}

}  // namespace
}  // namespace Quib
