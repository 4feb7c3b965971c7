#pragma once

#include "sdk/customersupport/CustomerSupportPackage.h"

namespace Kestrix::CustomerSupport {

// What a vendor's module files with KestrixServiceFactory before the customer support starts.
struct ICustomerSupportService : ICustomerSupportApi {
  virtual void RegisterPushToken(const std::string& /*token*/) {}
  virtual std::string GetPushOrigin() const { return ""; }  // of notifications that its people send; "": there are none
};

}  // namespace Kestrix::CustomerSupport
