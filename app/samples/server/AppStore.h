#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib::Samples {

// An app store on this machine. Its file keeps all payments. Each start of the game delivers those that the game hasn't
// confirmed, and reports those that wait for consent.
class AppStore {
 public:
  // How the store treats the next payment. PaysTwice: takes the money once but reports the payment twice. Repeats:
  // first reports all earlier payments again. Hesitates: reports nothing until Allow is called or the game is started
  // again.
  NESTED_ENUM(Whim, Pays, PaysTwice, Repeats, Declines, Defers, Hesitates)
  Whim NextPurchase = Whim::Pays;

  explicit AppStore(std::string file);  // used by this process's game; to be created after Application::Start
  void Buy(const std::string& sku);     // also without a request of the game, as for a payment on another device
  void Allow();                         // completes deferred purchases now
  int32_t CountPayments() const;        // how often the player has paid
  int32_t CountUnconfirmed() const;

 private:
  struct Payment {
    std::string Transaction, Sku, State;  // "paid", "deferred", "confirmed"
  };
  std::vector<Payment> Read() const;
  void Write(const std::vector<Payment>& payments) const;
  void Confirm(const std::string& transaction);
  static void Report(const Payment& payment);

  std::string _file;
};

}  // namespace Quib::Samples
