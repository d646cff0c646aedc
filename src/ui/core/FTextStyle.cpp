#include "ui/core/FTextStyle.h"

#include "ui/core/UIConfig.h"

namespace Lumora {

const FTextStyle::FData* FTextStyle::TryGetData() const {
    for (const FData& data : dataList)
        if (data.language == UIConfig::currentLanguageName.Text()) return &data;
    return dataList.empty() ? nullptr : &dataList.front();
}

}  // namespace Lumora
