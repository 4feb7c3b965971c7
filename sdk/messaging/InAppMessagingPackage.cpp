#include "sdk/messaging/InAppMessagingPackage.h"

#include "sdk/core/Packages.h"
#include "sdk/messaging/InAppMessageApi.h"
#include "sdk/messaging/InAppMessageDebugApi.h"
#include "sdk/messaging/InAppMessageServerRetriever.h"

namespace Kestrix::Messaging {

static const Packages::Entry<InAppMessagingPackage> _entry(50, "com.kestrix.sdk.messaging", "messaging", "4.0.0");

using Factory = KestrixServiceFactory;

void InAppMessagingPackage::EnableServerConnection() { Factory::GetService<InAppMessageServerRetriever>(); }

void InAppMessagingPackage::Init() {
  auto& service = Factory::GetService<InAppMessagingService>();
  InAppMessageApi = Factory::Make<Messaging::InAppMessageApi, IInAppMessageApi>();
  InAppMessagePollerApi = service;
  ExternalProvidersApi = Factory::GetService<RichMessageService>();
  SystemDialogApi = Factory::GetService<InAppMessageSystemDialog>();
  InAppMessageDebugApi = Factory::Make<InAppMessageDebugService>();
  ServiceBehaviourRegister::Add(service);
  SystemDialogNativeProxy::Instance();
  if (auto server = Factory::GetServiceIfExists<InAppMessageServerRetriever>()) {
    InAppMessageApi->OnInAppMessagesRawServerFetched(Engine::Bind<&InAppMessageServerRetriever::GetIamInfo>(&*server));
  }
}

}  // namespace Kestrix::Messaging
