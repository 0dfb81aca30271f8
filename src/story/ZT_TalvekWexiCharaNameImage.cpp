/*
 * Colours the plate behind the speaker's name when the name changes. start() reads the setting
 * into a dictionary once, and after that each lateUpdate() compares the label with the last name
 * seen. A new name is looked up in the dictionary, then among the built-in names, and gets the
 * extra colour if neither knows it.
 */
#include "story/ZT_TalvekWexiCharaNameImage.h"

#include "core/ZT_CommonText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/SizeFitter.h"

REGISTER(ZT_TalvekWexiCharaNameImage)

namespace {
/// An entry that is too short is passed over; one that is wrong ends the reading.
Dict<Text, Color> readNameColors(const Text& setting) {
    Dict<Text, Color> colors;
    for (const Text& entry : split(setting, ",")) {
        const std::vector<Text> parts = split(entry, ":");
        // Without a ":" there is no parts[1]; the empty list then leads to the continue below.
        const std::vector<Text> numbers = parts.size() < 2 ? std::vector<Text>() : split(parts[1], "-");
        if (numbers.size() < 3) continue;
        const auto red = readFloat(numbers[0]), green = readFloat(numbers[1]), blue = readFloat(numbers[2]);
        // A repeated name ends the reading too: of "A:1-0-0,A:0-1-0,B:0-0-1" only the first A is
        // kept, and B is not reached.
        if (!red || !green || !blue || colors.find(parts[0])) break;
        // The numbers are fractions up to 1, not bytes as in ofBytes().
        colors.set(parts[0], Color(*red, *green, *blue, 1));
    }
    return colors;
}
}  // namespace

void ZT_TalvekWexiCharaNameImage::start() {
    sizeFitter = charaNameBg->get<SizeFitter>();
    // With an empty setting the optional stays unset, and colorOf() goes straight to the built-in
    // names.
    if (const Text setting = ZT_CommonSetting::Get("TALVEK_CHARA_NAME_COLOR"); !setting.empty()) dicL_CharaNameColor = readNameColors(setting);
}

void ZT_TalvekWexiCharaNameImage::CheckCharaName() {
    // Both texts start empty, so the plate keeps its own colour until a first name appears.
    if (charaNameText->text() == sNameText) return;
    sNameText = charaNameText->text();
    sizeFitter->setEnabled(false);
    charaNameBg->setColor(colorOf(sNameText));
    sizeFitter->setEnabled(true);
}

Color ZT_TalvekWexiCharaNameImage::colorOf(const Text& sName) const {
    if (const Color* set = dicL_CharaNameColor ? dicL_CharaNameColor->find(sName) : nullptr) return *set;
    // Names are compared whole, so a spelling with spaces between the letters needs its own
    // constant.
    auto isAmong = [&sName](std::initializer_list<std::string_view> names) { return std::ranges::count(names, std::string_view(sName)) > 0; };
    if (isAmong({CHARA_NOZA_NAME, CHARA_NOZA_FULLNAME, CHARA_NOZA_TREASURE_NAME})) return charaNozaColor;
    if (isAmong({CHARA_JUV_NAME, CHARA_JUV_FULLNAME, CHARA_JUV_TREASURE_NAME})) return charaJuvColor;
    if (isAmong({CHARA_VYX_NAME, CHARA_VYX_FULLNAME, CHARA_VYX_TREASURE_NAME})) return charaVyxColor;
    if (isAmong({CHARA_NIREL_NAME, CHARA_NIREL_FULLNAME, CHARA_NIREL_TREASURE_NAME})) return charaNirelColor;
    if (isAmong({CHARA_SADIA_NAME, CHARA_SADIA_FULLNAME, CHARA_SADIA_TREASURE_NAME})) return charaSadiaColor;
    if (isAmong({CHARA_BORUN_NAME, CHARA_BORUN_FULLNAME, CHARA_BORUN_TREASURE_NAME})) return charaBorunColor;
    if (isAmong({CHARA_RUROVO_NAME})) return charaRurovoColor;
    return charaExtraColor;
}
