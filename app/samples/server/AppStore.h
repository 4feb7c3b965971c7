#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib::Samples {

// An app store on this machine. What is paid there stays in its file, and is delivered at each start until the game has
// confirmed it. What waits for consent is told at each start, too.
class AppStore {
 public:
  // PaysTwice: takes the money once but reports two payments. Repeats: first reports all earlier payments once more.
  // Hesitates: says nothing until Allow.
  NESTED_ENUM(Whim, Pays, PaysTwice, Repeats, Declines, Defers, Hesitates)
  Whim NextPurchase = Whim::Pays;

  explicit AppStore(std::string file);  // the game of this process uses it. To be made after Application::Start
  void Buy(const std::string& sku);     // also when the game hasn't asked, as for a payment on another device
  void Allow();                         // pays deferred purchases now
  int32_t CountPayments() const;        // so often has the player paid
  int32_t CountUnconfirmed() const;

 private:
  struct Payment {
    std::string Transaction, Sku, State;  // "paid", "deferred", "confirmed"
  };
  std::vector<Payment> Read() const;
  void Write(const std::vector<Payment>& payments) const;
  void Confirm(const std::string& transaction);
  static void Tell(const Payment& payment);

  std::string _file;
};

}  // namespace Quib::Samples
