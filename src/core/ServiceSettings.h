// The URLs of the publisher's services and the ids that the game uses there, from the asset "Data/ServiceSettings".
//
// Secret keys are neither in the program nor in its content: `Key` reads them from the environment variables VANTOREL_SDK_LOG_KEY and
// VANTOREL_CRASH_APP_KEY.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Assets.h"

namespace Vantorel {

enum class AdType : int32_t { Test = 0, App, Banner, Interstitial, Rewarded, RewardedInterstitial, Native, OpenScreen };
ENUM_NAMES(AdType, Test, App, Banner, Interstitial, Rewarded, RewardedInterstitial, Native, OpenScreen)

struct LegalPages {
    std::string userAgreement, privacyProtocol;  ///< URLs of the legal texts
    FIELDS(userAgreement, privacyProtocol)
};

struct ServiceSettings : engine::DataAsset {
    int serverId = 0;
    std::string serverName;
    /// Ids for the publisher's services. `project`: the game's id in reports. `gameId`: the game's id in the SDK. `channel`: the distribution
    /// channel, such as a store.
    std::string project, gameId, channel;
    std::string gateway;  ///< URL of the account service
    LegalPages legalPages;
    engine::OrderedMap<std::string, LegalPages> legalPagesOfCountries;
    engine::OrderedMap<std::string, std::string> languages;  ///< language of the account service by country; "EN" for all others
    engine::OrderedMap<AdType, std::string> adUnits;
    std::vector<std::string> testDevices;  ///< ids of the devices that get test adverts
    FIELDS(serverId, serverName, project, gameId, channel, gateway, legalPages, legalPagesOfCountries, languages, adUnits, testDevices)

    static const ServiceSettings& Get();
    /// Returns the secret key in the environment variable VANTOREL_<name>; empty if the variable isn't set.
    static std::string Key(const std::string& name);
};

}  // namespace Vantorel
