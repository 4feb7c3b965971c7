#pragma once

#include "sdk/ads/AdsModels.h"

// The names are used in events, in data of the networks and in the publisher's configuration.
namespace Kestrix::Ads {

ENUM(ProviderType, MAX, IRONSOURCE, NIMBUS, TAPJOY, AMAZON, SOOMLA, ANZU);  // the ad libraries
ENUM(AdMediator, MAX, IRONSOURCE, TAPJOY, NIMBUS, NONE, ANZU);              // the mediator that sold an ad
ENUM(AdSkipReason, ALREADY_LOADED, ALREADY_LOADING, ALREADY_SHOWING, AD_DISABLED, CAPPING_RULE, PACING_RULE,
     EXCLUDED_OPPORTUNITY, NO_AD_READY);
ENUM(AdFailureReason, UNSPECIFIED, NETWORK_ERROR, NO_FILL, AD_CANCELED, MEDIATOR_NOT_INITIALIZED, TIMEOUT, EXCEPTION,
     NOT_SUPPORTED);
ENUM(AdDismissedReason, NONE, REFRESH, ARTIFICIAL_DISMISS, OTHER_AD_TYPE_WILL_BE_DISPLAYED);
ENUM(RtbEngineStatus, RTB_ENABLED, RTB_DISABLED, RTB_SKIPPED);
ENUM(ImpressionPrecision, EXACT, PUBLISHER_DEFINED, ESTIMATED, UNDISCLOSED, UNDEFINED, KESTRIX_ESTIMATED, UNKNOWN);
ENUM(GdprConsentStatus, UNKNOWN, DOES_NOT_APPLY, YES, NO);

}  // namespace Kestrix::Ads
