#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <typeindex>

#include "app/samples/game/Authored.h"
#include "client/RecordTable.h"

namespace Quib::Samples {

// What a feature keeps at the server is a struct of its own, made when it is first asked for:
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
  std::map<std::string, std::string> Tokens;    // of all who are logged in: the player's id

  World();                                          // with the sample player in it
  ServerPlayer& Register(const std::string& name);  // a new player
  // Who comes without an account. The first one is the sample player, unless his device is among the named ones: whose
  // players are called after them.
  ServerPlayer& Welcome(const std::string& deviceId);
  std::set<std::string> NamedDevices;
  std::string LogIn(const ServerPlayer& player);  // his new access token

 private:
  ServerPlayer* _freePlayer;  // the sample player, until somebody is him
};

}  // namespace Quib::Samples
