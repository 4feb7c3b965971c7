#include <gtest/gtest.h>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace {

struct INamed {
  virtual ~INamed() = default;
  virtual std::string Name() const = 0;
};
struct Ship : Engine::Object, INamed {
  std::string Name() const override { return "ship"; }
  void HandleCall(int32_t count) { Calls += count; }
  int32_t Calls = 0;
};
struct Other : Engine::Object {};

TEST(Ref, AReferenceToADestroyedObjectIsEmptyButRemainsAKey) {
  auto ship = Engine::MakeOwned<Ship>();
  Engine::Ref<Ship> ref = *ship;
  Engine::Ref<INamed> named = ref;
  std::unordered_map<Engine::Ref<Ship>, int> byShip{{ref, 7}};
  EXPECT_EQ(named->Name(), "ship");
  EXPECT_EQ(named.As<Ship>(), ref);
  EXPECT_FALSE(named.As<Other>());

  ship.reset();
  EXPECT_FALSE(ref);
  EXPECT_TRUE(ref.WasSet());
  EXPECT_EQ(ref.Get(), nullptr);
  EXPECT_THROW(ref->HandleCall(1), Engine::MissingError);
  EXPECT_EQ(byShip.at(ref), 7);
  Engine::Ref<INamed> later = ref;  // keeps only the identity
  EXPECT_EQ(later, named);
}

TEST(Ref, AReferenceToAnInterfaceNeedsAnObject) {
  struct Loose : INamed {
    std::string Name() const override { return ""; }
  } loose;
  EXPECT_THROW(Engine::Ref<INamed>{&loose}, Engine::InvalidCastError);
}

TEST(Callback, BindingTheSameMethodAgainGivesTheSameListener) {
  auto ship = Engine::MakeOwned<Ship>();
  Engine::Event<int32_t> event;
  event.Add(Engine::Bind<&Ship::HandleCall>(ship.get()));
  event.Add(Engine::Bind<&Ship::HandleCall>(ship.get()));
  event.Raise(1);
  EXPECT_EQ(ship->Calls, 2);
  event.Remove(Engine::Bind<&Ship::HandleCall>(ship.get()));
  event.Raise(1);
  EXPECT_EQ(ship->Calls, 3);

  ship.reset();
  event.Raise(1);
  EXPECT_EQ(event.Count(), 0u);  // the dead listener was removed
}

TEST(Callback, ACallbackIsEqualThroughABasePointer) {
  struct Frigate : Ship {};
  Frigate frigate;
  Ship* ship = &frigate;
  Engine::Callback<void(int32_t)> bound = Engine::Bind<&Ship::HandleCall>(&frigate);
  EXPECT_EQ(bound, Engine::Callback<void(int32_t)>(Engine::Bind<&Ship::HandleCall>(ship)));
}

template <class T>
struct Fleet {
  static void Sail(const std::vector<T>&) {
    [] {  // a nested lambda
      const Engine::Callback<void()> unnamed = [] {};
      EXPECT_EQ(unnamed.TargetName() + "." + unnamed.Name(), "Fleet.Sail");
    }();
  }
};

TEST(Callback, ACallbackNamesItsObjectAndMethod) {
  Ship ship;
  Engine::Callback<void(int32_t)> bound = Engine::Bind<&Ship::HandleCall>(&ship);
  EXPECT_EQ(bound.TargetName() + "." + bound.Name(), "Ship.HandleCall");
  Fleet<std::string>::Sail({});
  Engine::Callback<int32_t(int32_t)> plain = [](int32_t x) { return x + 1; };
  EXPECT_EQ(plain(1), 2);
  EXPECT_EQ(plain, Engine::Callback<int32_t(int32_t)>(plain));
  EXPECT_EQ(Engine::Callback<int32_t()>()(), 0);
}

TEST(Callback, ACallbackMayReplaceItselfDuringItsCall) {
  static Engine::Callback<void()> done;
  static std::string reported;
  const std::string text(100, 'x');
  done = [text] {
    done = nullptr;
    reported = text;
  };
  done();
  EXPECT_EQ(reported, text);
}

TEST(Any, AnObjectAtAReusedAddressIsAnotherOne) {
  alignas(Engine::Object) char place[sizeof(Engine::Object)];
  auto* first = new (place) Engine::Object();
  const Engine::Any known(*first);
  EXPECT_EQ(known, Engine::Any(*first));
  first->~Object();
  auto* second = new (place) Engine::Object();
  EXPECT_FALSE(known == Engine::Any(*second));
  second->~Object();
}

TEST(Event, AnEventMayBeDestroyedWhileItIsRaised) {
  auto event = std::make_unique<Engine::Event<>>();
  auto gone = Engine::MakeOwned<Ship>();
  event->Add(Engine::Bind(gone.get(), [] {}));
  gone.reset();
  int32_t calls = 0;
  event->Add([&] { event.reset(); });
  event->Add([&] { ++calls; });
  event->Raise();
  EXPECT_EQ(calls, 1);
}

TEST(Event, TheDestructorOfAListenerMayChangeTheEvent) {
  static Engine::Event<> event;
  struct Subscription {
    Engine::Callback<void()> Other = [] {};
    Subscription() { event.Add(Other); }
    ~Subscription() { event.Remove(Other); }
  };
  const Engine::Callback<void()> listener = [held = std::make_shared<Subscription>()] {};
  event.Add([held = std::make_shared<Subscription>()] {});
  event.Clear();
  EXPECT_EQ(event.Count(), 0u);
}

TEST(Event, ListenersMayChangeWhileAnEventIsRaised) {
  Ship ship;
  Engine::Event<> event;
  int32_t calls = 0;
  event.Add([&] {
    ++calls;
    event.Add([&] { calls += 100; });
    event.Clear();
  });
  event.Add([&] { ++calls; });
  event.Raise();
  EXPECT_EQ(calls, 2);  // only the listeners that existed when it was raised
  event.Raise();
  EXPECT_EQ(calls, 2);
}

}  // namespace
