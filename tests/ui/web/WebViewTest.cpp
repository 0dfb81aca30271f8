/*
 * Opens web pages in the game's window and checks what is shown of them, including broken, endless
 * and unreachable ones. A small HTTP server on its own thread sends the texts a test puts in,
 * while the test plays frames until the view shows the page or gives up. Both threads use the
 * files, so a mutex guards them.
 */
#include <httplib.h>

#include "../../net/Online.h"
#include "core/ZT_Config.h"
#include "engine/draw/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/web/HtmlView.h"

namespace {
std::string repeated(std::string_view text, int times) {
    std::string all;
    for (int i = 0; i < times; ++i) all += format(text, i);
    return all;
}

/// The window for web pages, and a site that sends just what it is given.
class WebViewWindow : public Online {
protected:
    using State = HtmlView::State;

    void SetUp() override {
        Online::SetUp();
        server.Get("/site/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            while (request.matches[1] == "stalls" && !isOver) std::this_thread::sleep_for(std::chrono::milliseconds(5));
            std::lock_guard lock(mutex);
            const std::string* file = files.find(std::string(request.matches[1]));
            file ? response.set_content(*file, "text/html") : void(response.status = 404);
        });
        // One request per connection, so no idle connection holds up the stop.
        server.set_keep_alive_max_count(1);
        // Binding tells the port, so the address is known before the thread begins to listen.
        // Sharing it with sWebUrl makes this the game's own site.
        site = ZT_Config::getInstance().sWebUrl = format("http://127.0.0.1:{0}/site/", server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    void TearDown() override {
        // Has to come first: it lets a stalled request leave its loop, without which the server's
        // thread could not be joined.
        isOver = true;
        server.stop();
        thread.join();
        ZT_Config::getInstance().sWebUrl = "";
        Online::TearDown();
    }

    void put(const Text& name, std::string file) {
        std::lock_guard lock(mutex);
        files.set(name, std::move(file));
    }
    void open(const Text& name) {
        const int id = ZT_WindowMng::addLoadPrefab(ZT_WindowMng::CHANGE, "Win_WebView", ZT_WindowMng::COMMON_PREFAB_PATH, {{"WebViewURL", site + name}});
        view = ZT_WindowMng::getWindow(id)->getFirstBelow<HtmlView>(true);
    }
    /// The game's time nearly stands still meanwhile, so that a busy machine does not look like a silent server.
    State settle() {
        // Gives the window time to start loading. The loop after it has no limit of its own and
        // relies on the view to end as shown or failed.
        wait(0.3);
        while (view->state() == State::loading) Frame::step(0.0001), std::this_thread::sleep_for(std::chrono::milliseconds(1));
        step();
        return view->state();
    }
    bool closes() {
        Object::find("Win_WebView/CenterButton/Button")->get<Button>()->click();
        wait();
        return !ZT_WindowMng::isDrawWindow();
    }
    std::vector<Text> lines() const {
        std::vector<Text> texts;
        for (auto& label : view->object().getBelow<Label>()) texts.push_back(label->text());
        return texts;
    }
    void tapFirstLine() {
        const Object& line = view->object().getFirstBelow<Label>()->object();
        view->onPointerClick({.world = line.toWorld(vec3(line.area().center(), 0))});
    }

    httplib::Server server;
    std::thread thread;
    std::mutex mutex;
    std::atomic<bool> isOver = false;
    Dict<Text, std::string> files;
    Text site;
    Ref<HtmlView> view;
};

TEST_F(WebViewWindow, ShowsWhatItCanOfBadPagesAndAlwaysCloses) {
    // The last three run into limits: 100,000 paragraphs of 100 bytes make 10 MB, 3000 open tags
    // nest too deep, and in the last one HTML opens each unclosed b again in the paragraphs after
    // it. The n-th paragraph then holds n of them, about 4.5 million in all. Their ids differ
    // because HTML keeps no more than three equal ones.
    const std::tuple<const char*, std::string, State> pages[] = {
        {"empty", "", State::shown},
        {"broken", "<table><td><p><b>a</table></i><a href='x><img src=\xff\xfe<style>*{{{<", State::shown},
        {"absurd", "<p style='font-size:99999px;height:2000000000px;margin:-2000000000px;border-radius:1e9px;background:red'>あ", State::shown},
        {"a cell without a table", "<html style='display:table-cell'>a", State::shown},
        {"a drawing in a table", "<table><SVG><select><title><select><table>", State::shown},
        {"10 MB", repeated("<p>" + std::string(97, 'a'), 100'000), State::failed},
        {"nested", repeated("<div>", 3000), State::failed},
        {"multiplying", repeated("<p><b id={0}></p>", 3000), State::failed},
    };
    for (auto& [name, html, state] : pages) {
        put("page", html);
        open("page");
        EXPECT_EQ(settle(), state) << name;
        EXPECT_EQ(isShown("ViewArea/Failed"), state == State::failed) << name;
        EXPECT_TRUE(closes()) << name;
    }
}

TEST_F(WebViewWindow, GivesUpASilentServer) {
    open("stalls");
    wait(15);
    EXPECT_TRUE(isShown("ViewArea/Loading"));
    wait(10);
    EXPECT_TRUE(isShown("ViewArea/Failed"));
    EXPECT_TRUE(closes());
}

// Each div stays open and so lies in the one before, 55 deep, which keeps the layout busy beside
// the frames. The real sleeps give it time to begin, and closing must stop it within 8 real
// seconds.
TEST_F(WebViewWindow, StopsALayoutWithoutEndWhenItCloses) {
    put("page", repeated("<div style='float:left;padding:1px'>a b ", 55));
    open("page");
    for (int i = 0; i < 10; ++i) wait(0.1), std::this_thread::sleep_for(std::chrono::milliseconds(20));
    ASSERT_EQ(view->state(), State::loading);
    const auto began = std::chrono::steady_clock::now();
    EXPECT_TRUE(closes());
    EXPECT_TRUE(until([] { return !Frame::workUnderWay(); }));
    EXPECT_LT(std::chrono::steady_clock::now() - began, std::chrono::seconds(8));
}

TEST_F(WebViewWindow, BreaksLinesTheJapaneseWayAndRunsNoScripts) {
    // 140 pixels hold seven characters of 20. Merely filling the line would tear the quotation
    // apart after its first character, so the break comes before the opening bracket.
    put("page", "<script>document.write('x')</script><p style='font-size:20px;width:140px'>サディアと「星の歌」を歌いましょう。&lt;b&gt;");
    open("page");
    settle();
    EXPECT_EQ(lines(), (std::vector<Text>{"サディアと", "「星の歌」を", "歌いましょう。", "<b>"}));
}

TEST_F(WebViewWindow, MakesOnlyWhatIsNearTheView) {
    put("page", repeated("<p>line{0}", 3000));
    open("page");
    settle();
    // 0 is the bottom, so the last line must exist while few of the others do.
    view->object().get<ScrollView>()->setVerticalPosition(0);
    wait(0.1);
    EXPECT_LT(lines().size(), 60u);
    EXPECT_EQ(lines().back(), "line2999");
}

TEST_F(WebViewWindow, TakesPicturesOfItsOwnSiteOnly) {
    put("dot.png", make<Texture>(4, 2, std::vector<uint8_t>(32, 255))->encode());
    // By the name localhost the same server counts as a foreign site. Of the four pictures the 4
    // by 2 one remains, 100 wide and so 50 high.
    put("page", "<img src='dot.png' width=100><img src='none.png' width=9 height=9><img src='file:///etc/hostname' width=9 height=9>" +
                    format("<img src='{0}dot.png' width=9 height=9>", replaceAll(site, "127.0.0.1", "localhost")));
    open("page");
    settle();
    std::vector<vec2> shown;
    for (auto& image : view->object().getBelow<Image>())
        if (image->object().name() == "Picture" && image->sprite()) shown.push_back(image->object().size());
    EXPECT_EQ(shown, std::vector<vec2>{vec2(100, 50)});
}

TEST_F(WebViewWindow, FollowsOwnLinksAndLeavesOnlyWebAddressesToTheBrowser) {
    put("next", "arrived");
    // Holds the link, the text shown afterwards and what the device is asked. The page lies in a
    // folder, so "../next" stays within the site and loads here, while "../../other" leaves it and
    // goes to the browser. A leading blank and capitals do not hide the script address.
    const std::tuple<Text, Text, Text> links[] = {
        {"../next", "arrived", ""},
        {"https://example.com/a", "link", "open https://example.com/a"},
        {"../../other", "link", "open " + replaceAll(site, "site/", "other")},
        {"file:///etc/hostname", "link", ""},
        {" JavaScript:alert(1)", "link", ""},
        {"ftp://example.com/", "link", ""},
    };
    for (auto& [link, shown, asked] : links) {
        put("folder/page", format("<a href='{0}'>link</a>", link));
        open("folder/page");
        settle();
        Device::asked().clear();
        tapFirstLine();
        settle();
        EXPECT_EQ(lines(), std::vector<Text>{shown}) << link;
        EXPECT_EQ(join(Device::asked(), ""), asked) << link;
        ASSERT_TRUE(closes());
    }
}
}  // namespace
