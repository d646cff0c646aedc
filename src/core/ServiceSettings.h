// Where the publisher's services are found, and as whom the game speaks to them: "Data/ServiceSettings".
//
// Keys are never part of the program or its content. They come from the environment: VANTOREL_SDK_LOG_KEY, VANTOREL_CRASH_APP_KEY.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/Assets.h"

namespace Vantorel {

enum class AdType : int32_t { Test = 0, App, Banner, Interstitial, Rewarded, RewardedInterstitial, Native, OpenScreen };
ENUM_NAMES(AdType, Test, App, Banner, Interstitial, Rewarded, RewardedInterstitial, Native, OpenScreen)

struct LegalPages {
    std::string userAgreement, privacyProtocol;  ///< addresses
    FIELDS(userAgreement, privacyProtocol)
};

struct ServiceSettings : engine::DataAsset {
    int serverId = 0;
    std::string serverName;
    std::string project, gameId, channel;  ///< as reports name them
    std::string gateway;                   ///< address of the account service
    LegalPages legalPages;
    engine::OrderedMap<std::string, LegalPages> legalPagesOfCountries;
    engine::OrderedMap<std::string, std::string> languages;  ///< the account service's language for a country; "EN" for the others
    engine::OrderedMap<AdType, std::string> adUnits;
    std::vector<std::string> testDevices;  ///< they are shown adverts that nobody pays for
    FIELDS(serverId, serverName, project, gameId, channel, gateway, legalPages, legalPagesOfCountries, languages, adUnits, testDevices)

    static const ServiceSettings& Get();
    /// Empty unless the environment has it.
    static std::string Key(const std::string& name);
};

}  // namespace Vantorel
