// After a victory the game retries for a minute to report it, whatever errors the server returns meanwhile.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "engine/core/Random.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

using enum Client::TECustomErrorType;
using Samples::Fault;

// Errors that a server may return for a while before it accepts the request.
static constexpr Client::TECustomErrorType _refusals[] = {
    ERROR_INVALID_ACCESS_TOKEN,        ERROR_EXPIRED_ACCESS_TOKEN,  ERROR_AUTHENTICATION_UNAUTHORIZED,
    ERROR_DATA_MODEL_VERSION_MISMATCH, ERROR_PERSISTENCE_EXCEPTION, ERROR_EXPONENTIAL_BACKOFF_REQUESTED,
    ERROR_MISMATCH_CONFIG_VERSION};
static constexpr Fault _faults[] = {Fault::Fails, Fault::Broken, Fault::Garbled};

struct TroubledEndsTest : PlayedModes {
  std::mt19937 Random{Engine::Random::Seed()};
  std::string Story;

  size_t Draw(size_t count) { return Random() % count; }

  void InjectError() {  // replaces the last one
    static constexpr const char* paths[] = {"/battle/finish", "/battle/finish", "/authentication/", "/"};
    const std::string path = paths[Draw(std::size(paths))];
    Server.ClearFaults();
    if (Draw(3) == 0) Story += " logins end,", Server.EndLogins();
    if (Draw(3) == 0) Story += " new catalogue,", Server.World()->Of<Samples::Catalogue>().Publish();
    if (Draw(3) == 0) {
      const Fault fault = _faults[Draw(std::size(_faults))];
      Story += " " + path + " " + Engine::EnumName(fault);
      Server.InjectFault(path, fault, 1'000'000);
    } else {
      const auto refusal = _refusals[Draw(std::size(_refusals))];
      Story += " " + path + " " + Engine::EnumName(refusal);
      Server.Refuse(path, refusal, 1'000'000);
    }
  }
};

TEST_F(TroubledEndsTest, AWinCountsDespiteAMinuteOfServerErrors) {
  ModePlayer::Stage = "stage_pier";
  const int32_t rounds = std::getenv("LONG_RUNS") ? 160 : 8;
  for (int32_t round = 0; round < rounds; ++round) {
    Story = std::to_string(round) + ":";
    const int32_t gold = Has("gold"), ends = Server.Count("/battle/finish");
    UnseenBattle::Decide = [this, isFirst = true](const auto& request) mutable {
      if (std::exchange(isFirst, false)) InjectError();
      return Battle::BattleUtils::DecideAutomatically(request);
    };
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count("/battle/finish") > ends; }, 4000)) << Story;
    for (int32_t second = 0; second < 45; ++second) {
      if (Draw(20) == 0) Story += " until " + std::to_string(second) + " s,", InjectError();
      Play(1);
      for (const char* button : {"Retry", "OK"}) {
        if (CanTap(button)) Touch(button);
      }
    }
    Server.ClearFaults();
    // Errors that continue after the result was accepted may restart the game.
    EXPECT_TRUE(App->FramesUntil([&] { return End() && Has("gold") > gold; }, 4000)) << Story << " " << Texts();
    ASSERT_TRUE(GoHome()) << Story;
  }
}

// The server's machines learn about the new login one after the other.
TEST_F(TroubledEndsTest, AWinCountsIfTheNewLoginIsAcceptedTenSecondsLater) {
  const auto logins = std::make_shared<std::map<std::string, double>>();  // the time of each login's first use
  Server.Content().Through(
      [this, logins](const LoopbackServer::Request& request, const LoopbackServer::Responder& response) {
        const auto world = Server.World();  // the server handles one call at a time
        const size_t token = request.Headers.find("accesstoken: ");
        const double now = Engine::Time::UnscaledNow();
        const bool isKnown = token == std::string::npos ||
                             now - logins->try_emplace(request.Headers.substr(token, 40), now).first->second > 10;
        LoopbackServer::Page page{"", 401};
        if (isKnown || request.Target != "/battle/finish") page = response(request);
        page.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
        return page;
      });
  const int32_t gold = Has("gold");
  UnseenBattle::Begins.Add([this](auto&) { Server.EndLogins(); });
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Has("gold"), gold + 300);
}

}  // namespace
}  // namespace Quib
