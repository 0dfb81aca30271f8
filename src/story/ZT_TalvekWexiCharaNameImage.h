/*
 * Holds the built-in names and colours for the plate behind a speaker's name, together with the
 * plate and the label they apply to. lateUpdate() runs the check, so a change of the label's text
 * is noticed without the label having to tell. The colours are fields whose defaults are given in
 * bytes.
 */
#pragma once
#include <optional>

#include "engine/base/Dict.h"
#include "engine/object/Component.h"

class Image;
class Label;
class SizeFitter;

/// Gives the plate behind a speaker's name her colour. The setting TALVEK_CHARA_NAME_COLOR adds names and goes before the built-in ones:
/// `ノザ:0.96-0.64-0.12,ネム:0.9-0.7-0.1`.
class ZT_TalvekWexiCharaNameImage : public Component {
    COMPONENT(ZT_TalvekWexiCharaNameImage)
public:
    // Three spellings of a speaker lead to one colour. They are matched exactly, so a new spelling
    // in the scripts falls to charaExtraColor until it is added here and in colorOf(), or in the
    // setting.
    static constexpr char CHARA_NOZA_NAME[] = "ノザ", CHARA_NOZA_FULLNAME[] = "タヴェルノザ", CHARA_NOZA_TREASURE_NAME[] = "ノザ隊長";
    static constexpr char CHARA_JUV_NAME[] = "ジュヴ", CHARA_JUV_FULLNAME[] = "ロミナジュヴ", CHARA_JUV_TREASURE_NAME[] = "ジュ ヴ";
    static constexpr char CHARA_VYX_NAME[] = "ヴィクス", CHARA_VYX_FULLNAME[] = "ロミナヴィクス", CHARA_VYX_TREASURE_NAME[] = "ヴィクス隊員";
    static constexpr char CHARA_NIREL_NAME[] = "ニレル", CHARA_NIREL_FULLNAME[] = "ケスタニレル", CHARA_NIREL_TREASURE_NAME[] = "ニ レ ル";
    static constexpr char CHARA_SADIA_NAME[] = "サディア", CHARA_SADIA_FULLNAME[] = "SADIA", CHARA_SADIA_TREASURE_NAME[] = "S A D I A";
    static constexpr char CHARA_BORUN_NAME[] = "ボルン", CHARA_BORUN_FULLNAME[] = "BORUN", CHARA_BORUN_TREASURE_NAME[] = "BORUN隊員";
    static constexpr char CHARA_RUROVO_NAME[] = "rodo";
    static constexpr char CHARA_EXTRA_NAME[] = "";

    Ref<Image> charaNameBg;
    FIELD(charaNameBg);
    Ref<Label> charaNameText;
    FIELD(charaNameText);
    // Becomes about 0.055, 0.608 and 0.576.
    Color charaNozaColor = ofBytes(14, 155, 147);
    FIELD(charaNozaColor);
    Color charaJuvColor = ofBytes(241, 122, 17);
    FIELD(charaJuvColor);
    Color charaVyxColor = ofBytes(236, 178, 0);
    FIELD(charaVyxColor);
    Color charaNirelColor = ofBytes(207, 68, 202);
    FIELD(charaNirelColor);
    Color charaSadiaColor = ofBytes(214, 17, 17);
    FIELD(charaSadiaColor);
    Color charaBorunColor = ofBytes(50, 78, 200);
    FIELD(charaBorunColor);
    Color charaRurovoColor = ofBytes(15, 177, 245);
    FIELD(charaRurovoColor);
    Color charaExtraColor = ofBytes(113, 121, 132);
    FIELD(charaExtraColor);

    void start() override;
    void lateUpdate() override { CheckCharaName(); }

private:
    // The parameters are floats on purpose of the division: with ints, 14 / 255 would be 0. Alpha
    // is always 1.
    static Color ofBytes(float red, float green, float blue) { return {red / 255, green / 255, blue / 255, 1}; }
    void CheckCharaName();
    Color colorOf(const Text& sName) const;

    Ref<SizeFitter> sizeFitter;
    // Unset when the setting was empty. It can also be set and hold nothing, if no entry could be
    // read; both cases end at the built-in names.
    std::optional<Dict<Text, Color>> dicL_CharaNameColor;
    // The name the plate was last coloured for.
    Text sNameText;
};
