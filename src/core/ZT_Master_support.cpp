/*
 * Gathers what the support needs to know about a player and the device, as the end of an error
 * message or as a web address. It also lists and removes files in the game's data, which
 * deleteAllCaptcha() uses for pictures.
 */
#include "core/ZT_Config.h"
#include "core/ZT_Master.h"
#include "data/ZT_LocalData.h"
#include "data/ZT_PlayerPrefs.h"
#include "data/ZT_User.h"
#include "data/records/Player.h"
#include "engine/app/Device.h"
#include "engine/base/Encoding.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"

namespace {
/// As the player reads it; empty while there is none.
Text displayId() {
    auto stored = ZT_LocalData::loadFirst<U_STATUS>();
    // The stored status goes first; the id in the preferences only fills in while there is none.
    int id = stored ? stored->USER_ID : ZT_PlayerPrefs::getData(ZT_PlayerPrefs::USER_ID);
    return id > 0 ? ZT_User::ConvertDispUserID(id) : Text();
}
}  // namespace

namespace ZT_Master {
Text getErrorCode(int nErrorCode, int nErrorDetail, std::string_view sFileName) {
    auto& config = ZT_Config::getInstance();
    int userId = readInt(config.sUserId).value_or(0);
    // Scene 801 with code 11 and detail 500 reads 0801-11-500.
    Text text = format("\nID：{0}\nバージョン : {1}\nエラーコード : {2:0000}-{3:00}-{4}", ZT_User::ConvertDispUserID(userId),
                       config.sVersion, int(nSceneNum), nErrorCode, nErrorDetail);
    if (userId < 1) text.insert(0, "\n");
    Text capitals;
    // "GetUserData" leaves "GUD".
    for (char letter : sFileName)
        if (letter >= 'A' && letter <= 'Z') capitals += letter;
    return sFileName.empty() ? text : text + "\n(" + capitals + ")";
}

Text getInquiryUrl() {
    const Text version = Device::system->version();
    // Keeps what stands before the first slash, or everything if there is none, and drops the
    // spaces.
    return ZT_Config::getInstance().sWebUrl + "/inquiry/index.php?uid=" + percentEncoded(displayId()) +
           "&terminal=" + percentEncoded(Device::system->model()) +
           "&osver=" + percentEncoded(replaceAll(version.substr(0, version.find('/')), " ", ""));
}

void deleteAllCaptcha() {
    for (const Text& picture : getAllFiles("", "*.png")) Files::remove(picture);
}

std::vector<Text> getAllFiles(std::string_view sPath, std::string_view sSearchPattern) {
    // Without the star, the rest of the pattern is the ending to look for.
    if (sSearchPattern.starts_with('*')) return Files::list(sPath, sSearchPattern.substr(1));
    std::vector<Text> files = Files::list(sPath, sSearchPattern);
    // The list goes by endings, so "a.png" would bring "data.png" too. Only names that match as a
    // whole stay; a path without a slash is compared from its start.
    std::erase_if(files, [&](const Text& file) { return file.substr(file.rfind('/') + 1) != sSearchPattern; });
    return files;
}
}  // namespace ZT_Master
