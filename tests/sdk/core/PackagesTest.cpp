/*
 * Covers the parts that build and run the SDK: packages started by priority, behaviours called by
 * the application's frames and events, and the factory that finds services by type. Small test
 * types write their calls into static strings or lists, which remain readable after the
 * application or the services have ended. As this state and the registered packages are shared by
 * the whole program, tests reset what they use before they count or compare.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "sdk/Sdk.h"
#include "sdk/core/KestrixPlatform.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/core/Packages.h"
#include "sdk/core/ServiceBehaviours.h"

namespace Kestrix {
namespace {

std::vector<std::string> _steps;
// Set only by tests of failing packages, since all tests of this program start these packages.
bool _breaks = false;

// Fails in its Init on request. Register and AfterInit are optional, as `Late` shows by leaving
// them out.
struct Early {
  static void Register() { _steps.push_back("Early.Register"); }
  static void Init() {
    _steps.push_back("Early.Init");
    if (_breaks) throw Engine::Error("Broken on purpose");
  }
  static void AfterInit() { _steps.push_back("Early.AfterInit"); }
};
struct Late {
  static void Init() { _steps.push_back("Late.Init"); }
};
// Registered in the reverse of the expected order, so the test shows that the priorities decide:
// 1000 starts before 1001. The quotes in the other version check the escaping.
const Packages::Entry<Late> _late(1001, "test.late", "test late", "2");
const Packages::Entry<Early> _early(1000, "test.early", "test early", "1 \"beta\"");

TEST(PackagesTest, PackagesStartByPriorityInSpiteOfAFailure) {
  AddSdk();
  _breaks = true;
  // The second round shows that packages start anew with each application, not once per program.
  for (int application = 0; application < 2; ++application) {
    _steps.clear();
    Engine::Application app;
    app.Start();
    // Each phase covers the packages before the next begins, and the failed Init costs `Early`
    // neither its own AfterInit nor the start of `Late`.
    EXPECT_EQ(_steps, (std::vector<std::string>{"Early.Register", "Early.Init", "Late.Init", "Early.AfterInit"}));
    ASSERT_FALSE(Engine::Log::Lines().empty());
    EXPECT_NE(Engine::Log::Lines().back().Text.find("test early"), std::string::npos);
  }
  // Other tests start the same packages and would meet the failure too.
  _breaks = false;
  EXPECT_TRUE(Packages::GetPackages().ends_with(R"("test early":"1 \"beta\"","test late":"2"})"));
  EXPECT_EQ(Packages::VersionOf("test late"), "2");
}

// Records its calls under its name; the one named "b" always throws.
struct Behaviour : AbstractServiceBehaviour {
  Behaviour(int32_t priority, std::string name) : _priority(priority), _name(std::move(name)) {}
  int32_t Priority() const override { return _priority; }
  void Start() override { Note("+"); }
  void Update() override { Note(""); }
  void OnApplicationFocus(bool hasFocus) override { Note(hasFocus ? "f" : "u"); }
  void OnApplicationPause(bool paused) override { Note(paused ? "p" : "r"); }
  void OnApplicationQuit() override { Note("q"); }
  static inline std::string Calls;

 private:
  // Records before it throws, so the calls of "b" appear in the text along with those that must
  // follow in spite of them.
  void Note(const std::string& call) {
    Calls += _name + call + " ";
    if (_name == "b") throw Engine::Error("b breaks");
  }
  int32_t _priority;
  std::string _name;
};

TEST(ServiceBehavioursTest, BehavioursAreCalledInOrderAcrossScenesUntilTheEnd) {
  AddSdk();
  Behaviour::Calls.clear();
  {
    Engine::Application app;
    app.Start();
    ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<Behaviour>(5, "b"));
    ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<Behaviour>(9, "d"));
    // Has the same priority as "b" and was added later, so it comes after "b" but before "d",
    // which has 9.
    ServiceBehaviourRegister::Add(KestrixServiceFactory::Make<Behaviour>(5, "c"));
    auto& gone = KestrixServiceFactory::Make<Behaviour>(1, "a");
    ServiceBehaviourRegister::Add(gone);
    // Removed before its first frame, so "a" is never started and doesn't appear in the calls.
    ServiceBehaviourRegister::Remove(gone);
    Engine::SceneObject::Create("An older name").Add<KestrixPlatform>();
    // The platform's object gets its fixed name, whatever it was called when the component was
    // added.
    EXPECT_EQ(KestrixPlatform::Instance().Owner().Name, "KestrixPlatform");
    app.Frame();
    // If both instances stayed, the next frame would update the behaviours twice.
    Engine::SceneObject::Create("Another").Add<KestrixPlatform>();  // the second instance removes itself
    app.Frame();
    Engine::Application::SetFocus(false);
    Engine::Application::SetPause(true);
  }
  // The first frame starts the behaviours and updates them, the second only updates them. Then
  // come loss of focus, pause and, as the scope closes, the end.
  EXPECT_EQ(Behaviour::Calls, "b+ c+ d+ b c d b c d bu cu du bp cp dp bq cq dq ");
  EXPECT_FALSE(KestrixServiceFactory::ServiceExists<ServiceBehaviourRegister>());
}

struct Named {
  virtual ~Named() = default;
  virtual std::string Name() const = 0;
};
struct Service : Engine::Object, Named {
  explicit Service(std::string name = "made by itself") : _name(std::move(name)) { ++Count; }
  ~Service() override { Ended += _name + ";"; }
  std::string Name() const override { return _name; }
  static inline std::atomic<int> Count = 0;
  static inline std::string Ended;

 private:
  std::string _name;
};

TEST(KestrixServiceFactoryTest, ServicesAreFoundByTheirClassAndInterfaces) {
  EXPECT_FALSE(KestrixServiceFactory::GetServiceIfExists<Named>());
  // `Named` is abstract, so the factory can't make one on request as it does for a concrete class.
  EXPECT_THROW(KestrixServiceFactory::GetService<Named>(), Engine::MissingError);
  Service& first = KestrixServiceFactory::Make<Service, Named>("first");
  EXPECT_EQ(&KestrixServiceFactory::GetService<Named>(), &first);
  // Refers to the object and not to the registration, so it still leads to "first" after "second"
  // has taken over the interface.
  Engine::Ref<Named> kept = KestrixServiceFactory::GetServiceIfExists<Named>();
  KestrixServiceFactory::Make<Service, Named>("second");
  EXPECT_EQ(KestrixServiceFactory::GetService<Named>().Name(), "second");
  EXPECT_EQ(kept->Name(), "first");
  // Removes the way to find the service but doesn't destroy it: both objects live until End.
  KestrixServiceFactory::Unregister<Named>();
  EXPECT_FALSE(KestrixServiceFactory::ServiceExists<Named>());
  Service::Ended.clear();
  KestrixServiceFactory::End();
  // Services end in the reverse order of their creation, so a later one can still use an earlier
  // one.
  EXPECT_EQ(Service::Ended, "second;first;");
  EXPECT_FALSE(kept);
}

TEST(KestrixServiceFactoryTest, ThreadsThatRequestAServiceTogetherShareOneObject) {
  // Static and already raised by other tests, so it has to start from 0 here.
  Service::Count = 0;
  std::vector<std::thread> threads;
  std::array<Service*, 8> found{};
  for (Service*& service : found) {
    // The first request makes the service with its default name. The threads write to separate
    // elements and are joined before these are read, so the array needs no lock.
    threads.emplace_back([&service] { service = &KestrixServiceFactory::GetService<Service>(); });
  }
  for (std::thread& thread : threads) thread.join();
  EXPECT_EQ(Service::Count, 1);
  EXPECT_TRUE(std::ranges::all_of(found, [&](Service* service) { return service == found[0]; }));
  // Otherwise the service would remain registered for the tests that follow.
  KestrixServiceFactory::End();
}

}  // namespace
}  // namespace Kestrix
