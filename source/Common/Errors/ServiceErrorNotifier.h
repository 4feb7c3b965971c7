#pragma once

#include <map>

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

struct IServiceErrorHandler {
  virtual ~IServiceErrorHandler() = default;
  virtual bool CanHandle(const BaseServiceError& error) const = 0;
  virtual void HandleError(const BaseServiceError& error) = 0;
};

struct IErrorNotifier {
  virtual ~IErrorNotifier() = default;
  virtual void NotifyServiceError(const BaseServiceError& error) = 0;
};

// Passes each error to the first handler that can handle it. A handler registers itself in its own file:
//   static const ServiceErrorNotifier::Entry<BundleErrorHandler> _entry(14);  // its place in the order
class ServiceErrorNotifier : public Engine::Object, public IErrorNotifier {
 public:
  template <class T>
  struct Entry {
    explicit Entry(int32_t order) {
      AddHandler(order, []() -> std::unique_ptr<IServiceErrorHandler> { return std::make_unique<T>(); });
    }
  };

  ServiceErrorNotifier();
  void NotifyServiceError(const BaseServiceError& error) override;
  // For a failure without a call: shows a warning with the texts of that error.
  void NotifyServerError(EServiceErrorGroup group, int32_t code, Client::TECustomErrorType customType,
                         EErrorBehaviour behaviour);

 private:
  using Maker = std::unique_ptr<IServiceErrorHandler> (*)();
  static void AddHandler(int32_t order, Maker make);
  static std::multimap<int32_t, Maker>& Makers();

  std::vector<std::unique_ptr<IServiceErrorHandler>> _handlers;
};

}  // namespace Quib
