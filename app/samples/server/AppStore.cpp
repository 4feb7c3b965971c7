/*
 * Simulates an app store for the game: it answers the Bridge's calls to open, buy and confirm, and
 * raises the store's events. The file is the record of all payments, so each change reads the
 * whole list, alters it and writes it back. A payment starts as "paid" or "deferred" and ends as
 * "confirmed"; opening the store reports those that aren't confirmed yet. The responders capture
 * this, so the store must outlive them.
 */
#include "app/samples/server/AppStore.h"

#include <algorithm>
#include <sstream>

#include "engine/core/Time.h"
#include "engine/device/Bridge.h"
#include "engine/files/Crypto.h"
#include "engine/files/Files.h"

namespace Quib::Samples {

using Engine::Bridge;
using Engine::BridgeCall;

AppStore::AppStore(std::string file) : _file(std::move(file)) {
  Bridge::SetResponder("Store.Open", [this](const BridgeCall& call) {
    Engine::ValueMap prices;
    for (const Engine::Any& sku : call.Arguments.at(0).Get<Engine::ValueList>()) {
      const std::string name = sku.ToText();  // "gems_5" costs $4.99
      // Without a separator, find_last_of returns npos, and npos + 1 wraps to 0, so the whole name
      // is parsed.
      const int32_t dollars = std::atoi(name.c_str() + name.find_last_of("._") + 1);
      prices[name] = Engine::ValueMap{
          {"text", "$" + std::to_string(dollars - 1) + ".99"}, {"amount", dollars - 0.01}, {"currency", "USD"}};
    }
    for (const Payment& payment : Read()) {
      if (payment.State != "confirmed") Report(payment);
    }
    return Engine::Any(prices);
  });
  Bridge::SetResponder("Store.Buy", [this](const BridgeCall& call) {
    Buy(call.Arguments.at(0).ToText());
    return Engine::Any();
  });
  Bridge::SetResponder("Store.Confirm", [this](const BridgeCall& call) {
    Confirm(call.Arguments.at(0).ToText());
    return Engine::Any();
  });
}

// Reports the payment in a later frame, as a real store does.
void AppStore::Report(const Payment& payment) {
  // The lambda keeps its own copy, because the callers' lists are gone when it runs.
  Engine::RunOnMainThread(
      [payment] {
        if (payment.State == "deferred") {
          Bridge::Raise("Store.OnDeferred", {payment.Sku, payment.Transaction});
        } else {
          Bridge::Raise("Store.OnPaid", {payment.Sku, payment.Transaction, payment.Sku + "/" + payment.Transaction});
        }
      },
      true);
}

void AppStore::Buy(const std::string& sku) {
  const Whim whim = std::exchange(NextPurchase, Whim::Pays);
  if (whim == Whim::Declines) {
    const auto decline = [sku] { Bridge::Raise("Store.OnFailed", {sku, "PaymentDeclined", "7", "No money left"}); };
    return Engine::RunOnMainThread(decline, true);
  }
  auto payments = Read();
  // The new payment isn't in the list yet, so only earlier ones, even confirmed ones, are
  // repeated.
  if (whim == Whim::Repeats) std::ranges::for_each(payments, &AppStore::Report);
  const bool isDeferred = whim == Whim::Defers || whim == Whim::Hesitates;
  payments.push_back({Engine::Uuid(), sku, isDeferred ? "deferred" : "paid"});
  // Saved before the report, so that a confirmation finds the payment in the file.
  Write(payments);
  if (whim != Whim::Hesitates) Report(payments.back());
  // Both reports carry the same transaction, and the file has it once, so CountPayments rises by
  // one.
  if (whim == Whim::PaysTwice) Report(payments.back());
}

void AppStore::Allow() {
  auto payments = Read();
  for (Payment& payment : payments) {
    if (payment.State != "deferred") continue;
    // Set before Report, which copies the payment and picks the event by its state.
    payment.State = "paid";
    Report(payment);
  }
  Write(payments);
}

void AppStore::Confirm(const std::string& transaction) {
  auto payments = Read();
  for (Payment& payment : payments) {
    if (payment.Transaction == transaction) payment.State = "confirmed";
  }
  Write(payments);
}

int32_t AppStore::CountPayments() const {
  return int32_t(std::ranges::count_if(Read(), [](const Payment& payment) { return payment.State != "deferred"; }));
}
int32_t AppStore::CountUnconfirmed() const { return int32_t(std::ranges::count(Read(), "paid", &Payment::State)); }

// ---- The file has a line for each payment

std::vector<AppStore::Payment> AppStore::Read() const {
  std::vector<Payment> payments;
  if (!Engine::Files::Exists(_file)) return payments;
  for (const std::string& line : Engine::Files::ReadLines(_file)) {
    std::istringstream words(line);
    Payment payment;
    // A line with fewer than three words is skipped. Spaces separate the words, so a SKU can't
    // contain one.
    if (words >> payment.Transaction >> payment.Sku >> payment.State) payments.push_back(std::move(payment));
  }
  return payments;
}
void AppStore::Write(const std::vector<Payment>& payments) const {
  std::string text;
  for (const Payment& payment : payments) text += payment.Transaction + " " + payment.Sku + " " + payment.State + "\n";
  Engine::Files::Write(_file, text);
}

}  // namespace Quib::Samples
