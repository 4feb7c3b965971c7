#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <typeindex>

#include "app/samples/game/Authored.h"
#include "client/RecordTable.h"

namespace Quib::Samples {

// Holds a struct for each feature with its data at the server. It is created when it is first requested:
//   struct Alliances { std::map<std::string, TAlliance> ById; };
//   call.World.Of<Alliances>()     shared by all players
//   call.Player().Of<Inventory>()  one per player
class Keeper {
 public:
  template <class T>
  T& Of() [[clang::lifetimebound]] {
    std::shared_ptr<void>& kept = _kept[typeid(T)];
    if (!kept) kept = std::make_shared<T>();
    return *static_cast<T*>(kept.get());
  }

 private:
  std::map<std::type_index, std::shared_ptr<void>> _kept;
};

struct ServerPlayer : Keeper {
  std::string Id, Login, Password, Name, Title;
  int32_t Level = 1;
};

// All data of the server.
struct World : Keeper {
  std::map<std::string, ServerPlayer> Players;  // by id
  std::map<std::string, std::string> Tokens;    // by access token: the id of the logged-in player

  World();                                          // contains the sample player
  ServerPlayer& Register(const std::string& name);  // creates a new player
  // Returns the player for a device without an account. The first one gets the sample player, unless the device is in
  // NamedDevices: then the player is named after the device.
  ServerPlayer& Welcome(const std::string& deviceId);
  std::set<std::string> NamedDevices;
  // True for a server with many devices. Then nobody gets the sample player: each device has its own player, whom it
  // finds again even after a restart of the server, which forgets everything.
  bool IsShared = false;
  std::string LogIn(const ServerPlayer& player);  // returns a new access token

 private:
  ServerPlayer& OwnerOf(const std::string& deviceId);
  ServerPlayer* _freePlayer;  // the sample player, until a device has logged in as that player
};

}  // namespace Quib::Samples
