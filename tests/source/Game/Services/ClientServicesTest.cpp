/*
 * Tests the ClientServices registry and the server calls of a service registered in it.
 * SongService and the callbacks write what happens into one list, Received, and the tests compare
 * that list, order included. The registry tests cover replacing a service, passing services to
 * constructors, and the start order. In the call tests, Server.Release supplies the answer for the
 * name that a request carries, and ExpectReceived runs the application until enough entries have
 * come in.
 */
#include "source/Game/Services/ClientServices.h"

#include "framework/Messaging/MessageRouter.h"
#include "protocol/player_accounts.h"
#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "tests/support/GameServer.h"

namespace Quib {
namespace {

using Names = std::vector<std::string>;

struct ISinger {
  virtual ~ISinger() = default;
  virtual void Sing() = 0;
};

struct SongService : IClientSubService, ISinger {
  // Static, so the entries outlive the services that wrote them and callbacks need no capture. The
  // fixture's constructor empties it, because otherwise entries would pass from one test to the
  // next.
  static inline Names Received;
  using IClientSubService::IClientSubService;
  void Sing() override {}
  void Initialize() override {
    // Looks itself up while starting: whatever the registry returns now is the service about to be
    // replaced, so the text shows that the old one is still in place.
    Received.push_back(_parent.Get<SongService>() ? "begins beside the old one" : "begins");
    Status = EStatus::Ready;
  }
  void Dispose() override {
    Received.push_back("ends");
    IClientSubService::Dispose();
  }

  // The callback may take the typed reply, only the response, or nothing; the tests below use all
  // three forms. A failed call ends in the last argument instead.
  template <class Done>
  void Request(const std::string& name, const CallRules& rules, Done done) {
    Client::TString record;
    record.Value = name;
    Call<Client::GetPlayer>(record, rules, done, [] { Received.push_back("failed"); });
  }
};

struct ClientServicesTest : Client::GameServerTest {
  ClientServices& Services = *Glidan::ServiceFactory::Instance().Resolve<ClientServices>();
  ClientServicesTest() { SongService::Received.clear(); }

  // Clears the list after registering, so that "begins" doesn't appear in the expectations of the
  // call tests.
  SongService& Register() {
    Services.RegisterService<SongService>(MakeWired<SongService>());
    SongService::Received.clear();
    return *Services.Get<SongService>();
  }
  // The names are everything since the last clear, not just the newest entry. Waiting stops at the
  // expected count, and the comparison then checks content and order.
  void ExpectReceived(const Names& names) {
    Until([&] { return SongService::Received.size() >= names.size(); });
    EXPECT_EQ(SongService::Received, names);
  }
};

// ---- The registry

TEST_F(ClientServicesTest, ANewServiceStartsBeforeItReplacesTheOldOne) {
  EXPECT_FALSE(Services.Get<SongService>());
  Services.RegisterService<SongService>(MakeWired<SongService>());
  Engine::Ref<SongService> old = Services.Get<SongService>();
  Services.RegisterService<SongService>(MakeWired<SongService>());
  // The registry owned the old service, so replacing it leaves this Ref empty.
  EXPECT_FALSE(old);
  Services.Dispose();
  EXPECT_EQ(SongService::Received, (Names{"begins", "begins beside the old one", "ends"}));
  // A disposed service stays registered; only its status goes back.
  EXPECT_EQ(Services.Get<SongService>()->Status, EStatus::Uninitialized);
}

struct Stage : Engine::Object {};
// The number in the constructor keeps the factory from making an Owner itself, unlike a Stage. It
// arrives empty until the test registers one.
struct Owner : Engine::Object {
  explicit Owner(int32_t) {}
};
struct Concert : Engine::Object {
  Concert(ClientServices& services, Engine::Ref<SongService> song, Engine::Ref<ISinger> singer,
          Engine::Ref<Stage> stage, Engine::Ref<Owner> owner)
      : Services(services), Song(song), Singer(singer), Place(stage), Hall(owner) {}
  ClientServices& Services;
  Engine::Ref<SongService> Song;
  Engine::Ref<ISinger> Singer;
  Engine::Ref<Stage> Place;
  Engine::Ref<Owner> Hall;
};

TEST_F(ClientServicesTest, ConstructorsReceiveTheirServices) {
  auto before = MakeWired<Concert>();
  EXPECT_FALSE(before->Song || before->Singer || before->Hall);  // what doesn't exist yet arrives as an empty `Ref`
  SongService& song = Register();
  auto hall = Engine::MakeOwned<Owner>(7);
  // Registers only a Ref, so the test remains the owner and hall has to live as long as the checks
  // below.
  Glidan::ServiceFactory::Instance().RegisterSingleton<Owner>(Engine::Ref<Owner>(*hall));
  auto concert = MakeWired<Concert>();
  EXPECT_EQ(&concert->Services, &Services);
  EXPECT_EQ(concert->Song.Get(), &song);
  // The service is found by its interface too: Song and Singer are the same object.
  EXPECT_EQ(concert->Singer.Get(), &song);
  EXPECT_TRUE(concert->Place);
  EXPECT_EQ(concert->Place, before->Place);
  EXPECT_EQ(concert->Hall.Get(), hall.get());
}

struct ChoirService : IClientSubService {
  // The unnamed parameter matters: it declares that this service needs an ISinger, which is what
  // the start order is checked against.
  ChoirService(ClientServices& parent, Engine::Ref<ISinger>) : IClientSubService(parent) {}
  void Initialize() override {}
};
struct HastyService : ChoirService {
  using ChoirService::ChoirService;
};

TEST_F(ClientServicesTest, AWrongStartOrderIsLogged) {
  // Lower numbers start first. SongService, the ISinger, comes at -10, so HastyService at -11 is
  // too early and ChoirService at -9 is fine.
  const ClientServices::Entry<HastyService> hasty(-11);
  const ClientServices::Entry<SongService> song(-10);
  const ClientServices::Entry<ChoirService> choir(-9);
  Services.PreInit();
  std::string lines;
  // Joins the whole log, so that a second warning, such as one about ChoirService, would fail the
  // test as well.
  for (const Engine::LogLine& line : Engine::Log::Lines()) lines += line.Text + "\n";
  EXPECT_EQ(lines, "Wrong start order: HastyService asks for ISinger, which is created later.\n");
}

// ---- Calls

TEST_F(ClientServicesTest, CallersAreCalledAfterChangesAreApplied) {
  SongService& song = Register();
  Services.ChangesReceived.Add([](const Client::ParsedServiceResponse&) {
    SongService::Received.push_back("changes");
    // An error in a listener must not keep the reply from the caller: "Ann" is still expected
    // after "changes".
    throw Engine::Error("The inventory is full.");
  });
  Client::TGetPlayerResponse player;
  player.Player->PlayerName = "Ann";
  Server.Release("whole", {Client::ResponseBody(player)});
  Server.Release("record", {Client::ResponseBody(player)});
  Server.Release("nothing", {"", 204});
  Server.Release("none", {"", 204});
  song.Request("whole", {}, [](const Client::TypedParsedServiceResponse<Client::TGetPlayerResponse>& reply) {
    SongService::Received.push_back(reply.ServiceResponse()->Player->PlayerName);
  });
  ExpectReceived({"changes", "Ann"});
  // Without applying changes the listener isn't called, so only a second "Ann" is added.
  song.Request("record", {.ShouldApplyChanges = false}, [](const Client::TGetPlayerResponse& response) {
    SongService::Received.push_back(response.Player->PlayerName);
  });
  ExpectReceived({"changes", "Ann", "Ann"});
  // An answer without a body still gives the callback a usable response, whose Player exists and
  // has an empty name.
  song.Request("nothing", {.ShouldApplyChanges = false}, [](const Client::TGetPlayerResponse& response) {
    SongService::Received.push_back("no name: " + std::string(response.Player->PlayerName));
  });
  ExpectReceived({"changes", "Ann", "Ann", "no name: "});
  song.Request("none", {.ShouldApplyChanges = false}, [] { SongService::Received.push_back("done"); });
  ExpectReceived({"changes", "Ann", "Ann", "no name: ", "done"});
}

TEST_F(ClientServicesTest, TheCallDecidesWhetherItsFailureIsShown) {
  SongService& song = Register();
  Morvent::MessageRouter::AddListener<ErrorNotificationMessage>([](const ErrorNotificationMessage& message) {
    SongService::Received.push_back("told of " + Engine::EnumName(message.Service));
  });
  // Makes one refused call and compares what it adds. Clearing first keeps the three cases
  // independent of each other.
  auto fail = [&](const std::string& name, const CallRules& rules, const Names& received) {
    SongService::Received.clear();
    Server.Release(name, {Client::Refusal(Client::TECustomErrorType::ERROR_INVALID_ITEM_ID), 299});
    song.Request(name, rules, [] {});
    ExpectReceived(received);
  };
  // Without a Group the player is told nothing; only the caller learns of the failure.
  fail("quiet", {}, {"failed"});
  fail("after", {.Group = EServiceErrorGroup::Content}, {"failed", "told of Content"});
  // ShouldReportFirst swaps the order: the message goes out before the caller's failure callback,
  // not after it.
  fail("first", {.Group = EServiceErrorGroup::Content, .ShouldReportFirst = true}, {"told of Content", "failed"});
}

TEST_F(ClientServicesTest, AnUnrestrictedCallDoesNotWait) {
  SongService& song = Register();
  Facade.SetRequestQueueMode(Client::ERequestQueueMode::Restricted);
  // This call is never answered, so the queue stays occupied and "waits" can't finish. "quick" can
  // arrive only by going past both.
  song.Request("slow", {}, [] { SongService::Received.push_back("slow"); });
  song.Request("waits", {}, [] { SongService::Received.push_back("waits"); });
  song.Request("quick", {.Priority = RequestQueue::Immediate, .IsUnrestricted = true},
               [] { SongService::Received.push_back("quick"); });
  // The exception holds for that one call; the queue's mode is unchanged.
  EXPECT_EQ(Facade.RequestQueueMode(), Client::ERequestQueueMode::Restricted);
  Server.Release("quick", {"", 204});
  ExpectReceived({"quick"});
}

}  // namespace
}  // namespace Quib
