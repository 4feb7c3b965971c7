// In which order requests go out, and in which their callers hear of the replies.
#include "engine/core/Log.h"
#include "tests/support/GameServer.h"

namespace Quib::Client {
namespace {

struct RequestQueueTest : GameServerTest {
  // Each caller is told, or is not, once the reply of `name` has come.
  void Reply(const std::string& name, const Request& request, const Names& heard) {
    Server.Let(name);
    EXPECT_TRUE(UntilReplied(request));
    EXPECT_EQ(Heard, heard);
  }
};

TEST_F(RequestQueueTest, UnrestrictedRepliesAreHeardAsTheyCome) {
  auto a = Ask("a"), b = Ask("b");
  UntilAsked({"a", "b"});
  Reply("b", *b, {"b"});
  Reply("a", *a, {"b", "a"});
}

TEST_F(RequestQueueTest, OrderedRepliesWaitForThoseBefore) {
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  auto a = Ask("a"), b = Ask("b"), c = Ask("c", RequestQueue::High);
  UntilAsked({"a", "b", "c"});
  Reply("b", *b, {});
  Reply("c", *c, {"c"});
  Reply("a", *a, {"c", "a", "b"});
}

TEST_F(RequestQueueTest, RestrictedRequestsGoOneByOne) {
  auto first = Ask("first"), second = Ask("second");
  UntilAsked({"first", "second"});
  Facade.SetRequestQueueMode(ERequestQueueMode::Restricted);
  auto a = Ask("a"), low = Ask("low", RequestQueue::Low), b = Ask("b");
  Reply("second", *second, {});
  Reply("first", *first, {"first", "second"});
  UntilAsked({"first", "second", "a"});
  auto x = Ask("x", RequestQueue::Immediate);
  UntilAsked({"first", "second", "a", "x"});
  Reply("a", *a, {"first", "second"});
  Reply("x", *x, {"first", "second", "x", "a"});
  UntilAsked({"first", "second", "a", "x", "b"});
  Reply("b", *b, {"first", "second", "x", "a", "b"});
  Reply("low", *low, {"first", "second", "x", "a", "b", "low"});
}

TEST_F(RequestQueueTest, SuspendedRepliesWaitAndResetDropsThem) {
  auto a = Ask("a", RequestQueue::Default, 7), b = Ask("b", RequestQueue::High, 7);
  EXPECT_EQ(Facade.CountPendingRequestByTag(7), 2);
  EXPECT_EQ(Facade.CountPendingRequestByTag(8), 0);
  UntilAsked({"a", "b"});
  Facade.Suspend();
  Reply("a", *a, {});
  Ask("c");
  Facade.Resume();
  EXPECT_EQ(Heard, Names{"a"});
  EXPECT_EQ(Facade.CountPendingRequestByTag(7), 1);
  UntilAsked({"a", "b", "c"});

  Facade.Suspend();
  Reply("b", *b, {"a"});
  Facade.Reset();
  EXPECT_EQ(Facade.CountPendingRequestByTag(7), 0);
  Server.Let("c");
  Server.Let("d");
  Ask("d");
  UntilHeard({"a", "d"});
  App.Frames(5);
  EXPECT_EQ(Heard, (Names{"a", "d"}));
}

TEST_F(RequestQueueTest, CallersMayDoAnythingWhenTheyHear) {
  Facade.Suspend();
  std::map<std::string, std::shared_ptr<GetPlayer>> requests;
  for (std::string name : {"a", "b", "c", "d"}) requests[name] = Ask(name);
  Facade.Resume();
  Facade.Suspend();
  for (const auto& [name, request] : requests) Reply(name, *request, {});
  OnHeard = [&](const std::string& name) {
    if (name == "a") throw Engine::Error("broken screen");
    if (name == "b") Facade.MakeRequest(requests["b"]);  // once more
    if (name == "c") Facade.Reset();
  };
  Server.Let("b");
  Facade.Resume();
  EXPECT_EQ(Heard, (Names{"a", "b", "c"})) << "d was dropped";
  App.Frames(5);
  EXPECT_EQ(AskedInAnyOrder().count("b"), 1u) << "the second one was dropped as well";
  EXPECT_NE(Engine::Log::Lines().back().Text.find("broken screen"), std::string::npos);
}

TEST_F(RequestQueueTest, ANewCatalogueFailsOnlyOneOfThoseOnTheirWay) {
  Page outdated{Refusal(TECustomErrorType::ERROR_DATA_MODEL_VERSION_MISMATCH), 299};
  Facade.SetRequestQueueMode(ERequestQueueMode::Ordered);
  auto a = Ask("a"), b = Ask("b"), c = Ask("c");
  UntilAsked({"a", "b", "c"});
  Server.Let("a", outdated);
  UntilHeard({"a 299"});
  Server.Let("b", outdated);
  UntilAsked({"a", "b", "b", "c"});
  Server.Let("c", outdated);
  UntilAsked({"a", "b", "b", "c", "c"});
  Server.Let("c");
  Server.Let("b");
  UntilHeard({"a 299", "b", "c"});
  EXPECT_EQ(b->SubmissionCounter, 2);

  Server.Let("b", outdated);
  Facade.MakeRequest(b);
  UntilHeard({"a 299", "b", "c", "b 299"});
}

// The first handler that knows an error owns it.
struct RetryHandler : IErrorHandler {
  QuibServiceFacade& Facade;
  int32_t Code;
  RetryHandler(QuibServiceFacade& facade, int32_t code) : Facade(facade), Code(code) {}
  bool CanHandle(const ErrorResponse& error) const override { return error.Code == Code; }
  void Handle(const ErrorResponse&, Request& request) override {
    if (request.SubmissionCounter > 2) return request.OnErrorCallback({-1, nullptr, {}});
    Facade.MakeRequest(request.shared_from_this(), RequestQueue::High);
  }
  using RequestQueue = QuibServiceFacade::RequestQueue;
};

TEST_F(RequestQueueTest, HandlersMaySendAFailedRequestAgain) {
  Facade.RegisterErrorHandler(std::make_unique<RetryHandler>(Facade, 404));
  Facade.RegisterErrorHandler(std::make_unique<RetryHandler>(Facade, 408));
  for (int i = 0; i < 3; ++i) {
    Server.Let("a", {"", 500});
    if (i == 0) Ask("a");
    Until([&] { return Server.Asked().size() > size_t(i) && !Heard.empty() == (i == 2); });
  }
  UntilHeard({"a -1"});
  Server.Let("b", {"", 401});
  Ask("b");
  UntilHeard({"a -1", "b 401"});
}

}  // namespace
}  // namespace Quib::Client
