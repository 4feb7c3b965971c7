#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib::Samples {

// An app store on this machine. What is paid there stays in its file, and is delivered at each start until the game has
// confirmed it.
class AppStore {
 public:
  NESTED_ENUM(Whim, Pays, PaysTwice, Declines, Defers)  // PaysTwice: takes the money once and says so twice
  Whim NextPurchase = Whim::Pays;

  explicit AppStore(std::string file);  // the game of this process finds it. After Application::Start
  void Allow();                         // what was deferred: it is paid now
  int32_t CountPayments() const;        // so often has the player paid
  int32_t CountUnconfirmed() const;

 private:
  struct Payment {
    std::string Transaction, Sku, State;  // "paid", "deferred", "confirmed"
  };
  std::vector<Payment> Read() const;
  void Write(const std::vector<Payment>& payments) const;
  void Buy(const std::string& sku);
  void Confirm(const std::string& transaction);
  static void Tell(const Payment& payment);

  std::string _file;
};

}  // namespace Quib::Samples
