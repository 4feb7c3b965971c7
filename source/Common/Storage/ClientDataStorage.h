#pragma once

#include "source/Common/Storage/AccountDataProvider.h"
#include "source/Common/Storage/AppleSignInDataProvider.h"
#include "source/Common/Storage/GameConfigDataProvider.h"

namespace Quib {

// The data that the game itself stores between runs.
class ClientDataStorage : public IDataProvider {
 public:
  Quib::AccountDataProvider AccountDataProvider;
  Quib::GameConfigDataProvider GameConfigDataProvider;
  Quib::AppleSignInDataProvider AppleSignInDataProvider;

  void Save() override { AccountDataProvider.Save(); }  // one store serves all
  void DeleteAll() override {
    AccountDataProvider.DeleteAll();
    GameConfigDataProvider.DeleteAll();
    AppleSignInDataProvider.DeleteAll();
  }
};
using IClientDataStorage = ClientDataStorage;

}  // namespace Quib
