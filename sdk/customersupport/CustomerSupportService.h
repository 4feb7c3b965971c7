#pragma once

#include "sdk/customersupport/CustomerSupportPackage.h"

namespace Kestrix::CustomerSupport {

// Implemented by a vendor's module, which registers it with KestrixServiceFactory before the customer support starts.
struct ICustomerSupportService : ICustomerSupportApi {
  virtual void RegisterPushToken(const std::string& /*token*/) {}
  // The origin of notifications from the support staff; "" if there are none.
  virtual std::string GetPushOrigin() const { return ""; }
};

}  // namespace Kestrix::CustomerSupport
