#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <typeindex>

#include "app/samples/game/Authored.h"
#include "client/RecordTable.h"

namespace Quib::Samples {

// The data of a feature at the server is a struct of its own, made when it is first asked for:
//   struct Alliances { std::map<std::string, TAlliance> ById; };
//   visit.World.Of<Alliances>()     shared by all players
//   visit.Player().Of<Inventory>()  of each player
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

// All that the server knows.
struct World : Keeper {
  std::map<std::string, ServerPlayer> Players;  // by id
  std::map<std::string, std::string> Tokens;    // by access token: the id of the player who is logged in

  World();                                          // with the sample player in it
  ServerPlayer& Register(const std::string& name);  // a new player
  // The player for somebody without an account. The first one gets the sample player, unless the device is among
  // NamedDevices: then the player is named after the device.
  ServerPlayer& Welcome(const std::string& deviceId);
  std::set<std::string> NamedDevices;
  // Many devices play here, and nobody gets the sample player: each has one of its own, whom it finds again, also after
  // the server has forgotten all.
  bool IsShared = false;
  std::string LogIn(const ServerPlayer& player);  // a new access token for the player

 private:
  ServerPlayer& OwnerOf(const std::string& deviceId);
  ServerPlayer* _freePlayer;  // the sample player, until somebody has logged in as that
};

}  // namespace Quib::Samples
