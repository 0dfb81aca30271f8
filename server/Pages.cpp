/*
 * Builds a complete web page from a fixed table of Japanese texts. An address and an optional
 * notice are made into a key of the table, and the title and text found there are put into one
 * common frame. An address without an entry gets the general notice page, so the caller always has
 * something to show.
 */
#include "server/Pages.h"

#include "engine/base/Dict.h"
#include "engine/base/Format.h"

namespace {
// `page` replaces only the marks {0}, the title in two places, and {1}, the text; the braces of
// the style sheet stay as they are. Both are put in unescaped.
constexpr const char* frame = R"(<!DOCTYPE html>
<html lang="ja">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>{0}</title>
<style>
  body { margin: 0; min-height: 100vh; background: linear-gradient(#1d2350, #3a3f86); color: #453a55;
         font: 17px/1.8 "M PLUS 1p", "Hiragino Maru Gothic ProN", "Noto Sans CJK JP", sans-serif; }
  main { box-sizing: border-box; max-width: 640px; margin: 0 auto; padding: 24px 16px; }
  article { padding: 8px 24px 20px; border-radius: 28px; background: #fff8e7; box-shadow: 0 6px 0 #14183a; }
  h1 { margin: 0 0 18px; color: #ffe9a8; font-size: 26px; text-align: center; }
  h2 { margin: 22px 0 4px; padding: 2px 16px; border-radius: 99px; background: #ffd466; font-size: 18px; }
  p, ul { margin: 8px 4px; } ul { padding-left: 22px; }
</style>
<main><h1>{0}</h1><article>{1}</article></main>
</html>
)";

// Holds pointers to literals, which last as long as the program, so a copy of it stays valid. The
// text is HTML and needs its own tags; the title has to be plain, as it also stands in the head.
struct Page {
    const char* title;
    const char* text;
};

// The keys have neither a leading slash nor an ending such as ".php". "notice" must stay, because
// it stands in for every unknown address.
const Dict<Text, Page> pages{
    {"policy/index",
     {"利用規約",
      "<h2>はじめに</h2><p>この規約は、ゲーム「Ringdeck」をお使いになるすべての方に適用されます。ゲームをはじめる前に、最後までお読みください。</p>"
      "<h2>アカウント</h2><p>アカウントは1人につき1つです。ほかの人にゆずったり、貸したりすることはできません。引継ぎIDとパスワードは、大切に保管してください。</p>"
      "<h2>してはいけないこと</h2><ul><li>ほかのプレイヤーがいやな気持ちになる言葉や行い</li><li>不正なプログラムやデータの改ざん</li><li>アイテムやアカウントの売り買い</li></ul>"
      "<h2>サービスの変更と終了</h2><p>内容を変更するときや、サービスを終了するときは、ゲームの中で前もってお知らせします。</p>"}},
    {"help/index",
     {"ヘルプ",
      "<h2>スタミナ</h2><p>クエストに出発すると減り、時間がたつと回復します。レベルが上がると、いっぱいまで回復します。</p>"
      "<h2>カードとデッキ</h2><p>デッキには9枚まで入ります。コストの合計が上限をこえないように組みましょう。1枚目のカードがリーダーです。</p>"
      "<h2>属性</h2><p>赤は緑に、緑は青に、青は赤に強く、黄と黒はおたがいに強い属性です。</p>"
      "<h2>機種変更</h2><p>メニューの「引き継ぎ」で引継ぎIDを発行してから、新しい端末で入力してください。</p>"}},
    {"help/rankup",
     {"キャラクター強化",
      "<h2>5つのボーナス</h2><p>HP・歌唱力・防御力・GP獲得量・経験値獲得量は、ランクごとに1回ずつ強化できます。強化には、同じ色のメロディやハーモニーとGPを使います。</p>"
      "<h2>ランクアップ</h2><p>5つすべてを強化すると、次のランクへ進めます。素材がそろっていれば、「ランクアップ」でまとめて強化できます。</p>"
      "<h2>ボーナスの効果</h2><p>リーダーにしているキャラクターのボーナスが、デッキの強さと、クエストでもらえるGP・経験値に加わります。</p>"}},
    {"credit/index",
     {"クレジット",
      "<h2>制作</h2><p>Ringdeck 制作チーム</p><h2>文字</h2><p>M+ FONTS</p><h2>ソフトウェア</h2>"
      "<p>SDL、FreeType、libcurl、RapidJSON、pugixml、libzip、OpenSSL、cpp-httplib、GLM</p>"}},
    {"inquiry/index",
     {"お問い合わせ",
      "<p>お困りのことがありましたら、次のことをそえてお知らせください。</p><ul><li>プレイヤーID（タイトル画面に表示されます）</li>"
      "<li>起きた日と時間</li><li>表示されたエラーコード</li></ul><h2>よくあるご質問</h2>"
      "<p>通信エラーが続くときは、電波のよい場所で、アプリを起動し直してみてください。</p>"}},
    {"refund/index",
     {"払い戻しのご案内",
      "<p>サービスの終了にともない、お使いになっていない有償のノザコインを払い戻します。</p><h2>受付期間</h2><p>サービス終了の日から60日間</p>"
      "<h2>手続き</h2><p>ご本人の確認ができしだい、登録された方法でお返しします。無償のノザコインは対象になりません。</p>"}},
    {"update",
     {"アップデート", "<p>新しいバージョンがあります。最新のゲームに更新してから、もう一度はじめてください。</p>"}},
    {"notice",
     {"お知らせ",
      "<h2>ようこそ！</h2><p>Ringdeckの世界へようこそ。6人のなかまといっしょに、音あつめの旅に出かけましょう。</p>"
      "<h2>はじめての方へ</h2><p>まずはクエストを進めて、カードを集めてみてください。デッキがそろったら、イベントにも挑戦！</p>"}},
    {"account",
     {"公式アカウント",
      "<h2>メンテナンスのとき</h2><p>進みぐあいと終わる時間を、ここでもお知らせします。もうしばらくお待ちください。</p>"
      "<h2>きょうのノザ</h2><p>「まってるあいだに、おやつを食べよう！」</p>"}},
    {"fans",
     {"ファンひろば",
      "<h2>みんなのひろば</h2><p>すきなカードや、じまんのコーディネートを見せあいましょう。</p>"
      "<h2>ひろばのやくそく</h2><p>6人のなかまのように、だれにでもやさしく。</p>"}},
    {"notice/pvp_howto",
     {"PvPの遊び方",
      "<h2>デッキ</h2><p>3枚1組のグループを3つ作ります。グループの先頭のカードがリーダーです。</p>"
      "<h2>バトル</h2><p>相手を選ぶと、自動でバトルがはじまります。連勝すると、ごほうびが豪華になります。</p>"}},
};
}  // namespace

namespace Pages {
Text page(std::string_view address, std::string_view notice) {
    Text name = replaceAll(address, "no-https/", "");
    // The notice counts only if it leads to an entry: "notice" with "pvp_howto" becomes
    // "notice/pvp_howto", but with an unknown notice it stays "notice". "help" with "rankup" finds
    // "help/rankup", while "help" alone is no key and falls back to the general notice.
    if (!notice.empty() && pages.has(name + "/" + std::string(notice))) name += "/" + std::string(notice);
    const Page page = pages.get(name, pages.get("notice"));
    // The text goes in last, so a "{0}" within it would stay as written, whereas a "{1}" in a
    // title would be replaced.
    return replaceAll(replaceAll(frame, "{0}", page.title), "{1}", page.text);
}
}  // namespace Pages
