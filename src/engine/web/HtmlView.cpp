/*
 * Loads a page over HTTP, has it laid out on a worker and shows only the pieces near the visible
 * part of a ScrollView. load() just notes the address and state; lateUpdate() then starts _load(),
 * which fetches the text, lays it out, runs several _fetchPictures() side by side and lays out
 * again as pictures arrive. next_ is the latest layout, and showPage() copies it to page_, from
 * which makeSeenPieces() makes and destroys objects. stop() ends the routines and tells a running
 * layout to give up.
 */
#include "engine/web/HtmlView.h"

#include <curl/curl.h>

#include "engine/app/Device.h"
#include "engine/assets/Workers.h"
#include "engine/base/Format.h"
#include "engine/base/Http.h"
#include "engine/object/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/controls/ScrollView.h"

REGISTER(HtmlView)

namespace {
constexpr size_t largestPage = 512 << 10, largestPictureFile = 4 << 20, largestPictures = 128 << 20;
constexpr int picturesAtOnce = 4, mostObjects = 1500;
constexpr double longestSilence = 20;  // of the server, in seconds
constexpr float picturesWait = 1;      // seconds after which a page is shown with the pictures that it has
constexpr float nearness = 400;        // beyond the view
constexpr float linkReach = 14;        // a finger need not hit the letters

float distanceTo(const Rect& place, vec2 point) {
    // The distance is 0 inside the rectangle. The max keeps the upper bound from falling below the
    // lower one if a height is negative.
    return glm::length(point - glm::clamp(point, vec2(place.x, place.y), vec2(place.right(), std::max(place.top(), place.y))));
}

void measureLetters(HtmlLayout& layout, Font& font) {
    layout.ascent = font.ascent(1);
    layout.lineHeight = font.lineHeight(1);
    auto measure = [&](char32_t letter) {
        if (auto [entry, isNew] = layout.advances.try_emplace(letter); isNew) entry->second = font.advance(letter, 1, false);
    };
    for (char32_t letter = U' '; letter <= 0xff; ++letter) measure(letter);  // these may also be written by their names
    for (size_t at = 0; at < layout.html.size();) uint8_t(layout.html[at]) < 0x80 ? void(++at) : measure(nextCodePoint(layout.html, at));
}
}  // namespace

Text HtmlView::resolved(const Text& page, const Text& link) {
    const std::unique_ptr<CURLU, void (*)(CURLU*)> url(curl_url(), curl_url_cleanup);
    // curl resolves an address against the one already set in the handle, so the page goes first:
    // a/b.html and then c.png give a/c.png. An empty link leaves the page's own address.
    for (const Text& step : {page, trimmed(link)})
        if (!step.empty() && curl_url_set(url.get(), CURLUPART_URL, replaceAll(step, " ", "%20").c_str(), 0) != CURLUE_OK) return "";
    char* whole = nullptr;
    if (curl_url_get(url.get(), CURLUPART_URL, &whole, 0) != CURLUE_OK) return "";
    const Text address = whole;
    curl_free(whole);
    return address.starts_with("http://") || address.starts_with("https://") ? address : Text();
}

Text HtmlView::addressOf(const Text& link) const { return resolved(resolved(address_, next_.base), link); }

// --- loading -----------------------------------------------------------------------------------------------------------------

void HtmlView::load(const Text& address) {
    clear();
    address_ = resolved(address, "");
    setState(State::loading);
}

void HtmlView::stop() {
    for (Routine& routine : std::exchange(work_, {})) routine.stop();
    // The worker cannot be stopped from here; the layout sees the flag at its next check.
    if (layout_) layout_->dropped = true;
}

void HtmlView::clear() {
    // Comes first, or a routine still at work could go on with what is emptied below.
    stop();
    next_ = {};
    pictures_.clear();
    picturesBegun_ = picturesDone_ = pictureBytes_ = 0;
    showPage();
    state_ = State::empty;
}

void HtmlView::setState(State state) {
    state_ = state;
    onState();
}

Routine HtmlView::_load() {
    const auto html = co_await _fetch(address_, largestPage);
    if (!html || !co_await _layOut(*html)) co_return setState(State::failed);
    for (int i = 0; i < picturesAtOnce; ++i) work_.push_back(_fetchPictures());

    // Each picture that comes moves what stands below it.
    for (bool isWhole = false; !isWhole;) {
        const double due = Time::now() + picturesWait;
        co_await until([this, due] { return picturesDone_ == next_.pictures.size() || Time::now() >= due; });
        // Read before the layout below, so the last round lays out with all pictures in.
        isWhole = picturesDone_ == next_.pictures.size();
        const bool hasMore = pictures_.size() != layout_->pictureSizes.size();
        if (hasMore) co_await _layOut(*html);
        if (hasMore || state_ != State::shown) showPage();
        if (state_ == State::shown) continue;
        // Only the first showing sets the scroll position; later rounds leave it to the player.
        object().get<ScrollView>()->setVerticalPosition(1);
        setState(State::shown);
    }
}

RoutineOf<std::optional<std::string>> HtmlView::_fetch(Text address, size_t largest) {
    if (!isOwn(address)) co_return std::nullopt;
    const Ref<HttpExchange> exchange = Http::get(address, {}, largest);
    // The limit is on silence, not on the whole time: each change of progress gives another 20
    // seconds, and the loop ends when a wait brings none.
    for (float heard = -1; !exchange->done() && exchange->progress() != heard;) {
        heard = exchange->progress();
        const double end = Time::now() + longestSilence;
        co_await until([exchange, heard, end] { return exchange->done() || exchange->progress() != heard || Time::now() >= end; });
    }
    if (!exchange->done() || !exchange->result().error.empty()) co_return std::nullopt;
    co_return exchange->result().body;
}

RoutineOf<bool> HtmlView::_layOut(std::string html) {
    // The worker holds this pointer too, so the layout stays alive when layout_ is replaced. All
    // input must be filled in before Workers::run, as the worker reads it without a lock.
    const auto layout = layout_ = std::make_shared<HtmlLayout>();
    layout->html = std::move(html);
    layout->view = content()->parent()->size();
    if (const Ref<Font> font = Font::standard()) measureLetters(*layout, *font);
    for (auto& [address, sprite] : pictures_) layout->pictureSizes[address] = sprite->size();

    // Shared with the worker, which may still write here after this routine has been stopped.
    const auto page = std::make_shared<std::optional<HtmlPage>>();
    const auto isDone = std::make_shared<bool>(false);
    Workers::run([layout, page] { *page = layout->run(); }, [isDone] { *isDone = true; });
    co_await until([isDone] { return *isDone; });
    if (!*page) co_return false;
    next_ = std::move(**page);
    co_return true;
}

Routine HtmlView::_fetchPictures() {
    // A continue also counts up picturesDone_, so pictures that fail or are skipped do not keep
    // _load() waiting for them.
    for (; picturesBegun_ < next_.pictures.size(); ++picturesDone_) {
        // The number is taken before the first wait, so no two routines fetch the same picture.
        const Text link = next_.pictures[picturesBegun_++];
        if (pictureBytes_ > largestPictures) continue;
        const auto file = co_await _fetch(addressOf(link), largestPictureFile);
        if (!file) continue;
        const auto texture = std::make_shared<Ref<Texture>>();
        const auto isDone = std::make_shared<bool>(false);
        Workers::run([texture, file] { *texture = Texture::decode(*file); }, [isDone] { *isDone = true; });
        co_await until([isDone] { return *isDone; });
        if (!*texture) continue;
        pictureBytes_ += (*texture)->bytes();
        // Kept under the address as the page writes it, by which pieces and pictureSizes look it
        // up.
        pictures_[link] = Sprite::whole(*texture);
    }
}

// --- showing -----------------------------------------------------------------------------------------------------------------

Ref<Object> HtmlView::content() const { return object().get<ScrollView>()->content(); }

void HtmlView::showPage() {
    // A copy, because _fetchPictures() goes on reading next_.
    page_ = next_;
    content()->destroyChildren();
    content()->setSizeDelta({0, page_.height});
    objects_.assign(page_.pieces.size(), {});
    // Makes the next makeSeenPieces() do its work even if nothing has scrolled.
    madeAt_.reset();
}

/// Loading begins here, since a window is hidden while it is told what to show, and has no size yet.
void HtmlView::lateUpdate() {
    if (state_ == State::loading && work_.empty()) work_.push_back(_load());
    if (state_ == State::shown) makeSeenPieces();
}

void HtmlView::makeSeenPieces() {
    const float top = content()->anchoredPosition().y, bottom = top + content()->parent()->size().y;
    // Pieces are made up to 400 beyond the view and looked at again after 200 of scrolling, so a
    // margin of 200 is left.
    if (madeAt_ && std::abs(top - *madeAt_) < nearness / 2) return;
    madeAt_ = top;
    int count = 0;
    for (size_t i = 0; i < objects_.size(); ++i) {
        const Rect& place = page_.pieces[i].place;
        if (place.top() < top - nearness || place.y > bottom + nearness || count >= mostObjects) {
            if (objects_[i]) std::exchange(objects_[i], {})->destroy();
            continue;
        }
        if (!objects_[i]) objects_[i] = makePiece(page_.pieces[i]);
        // Pieces are listed from back to front, but objects are made as they come near; the index
        // puts each in its order.
        objects_[i]->setIndex(count++);
    }
}

Ref<Object> HtmlView::makePiece(const HtmlPage::Piece& piece) {
    const Ref<Object> go = Object::make(piece.kind == piece.picture ? "Picture" : "Piece", content().get());
    // Anchored at the upper left corner; the y is negated since the page counts downward and the
    // interface upward.
    go->setRect({{0, 1}, {0, 1}, {0, 1}, {piece.place.x, -piece.place.y}, {piece.place.width, piece.place.height}});
    if (piece.kind == piece.words) {
        Label& label = *go->add<Label>();
        label.setMarkup(false), label.setWrap(false), label.setCut(false);
        label.setAlign(Align::middleLeft);
        label.setFontSize(int(piece.size));
        label.setStyle(piece.bold ? Label::Style::bold : Label::Style::normal);
        label.setColor(piece.color);
        label.setText(piece.text);
        return go;
    }
    Image& image = *go->add<Image>();
    const auto picture = pictures_.find(piece.text);
    const bool isMissing = piece.kind == piece.picture && picture == pictures_.end();
    image.setColor(isMissing ? Color{0, 0, 0, 0.08f} : piece.color);
    if (piece.kind == piece.picture && !isMissing) image.setSprite(picture->second);
    // Only boxes come here with a size, their radius; the cap of 100 bounds the number of sprites
    // kept in corners_.
    if (piece.size >= 1) image.setSprite(corners(int(std::min(piece.size, 100.f))));
    return go;
}

/// A disc whose quarters are the corners of a box.
Ref<Sprite> HtmlView::corners(int radius) {
    Ref<Sprite>& sprite = corners_[radius];
    if (sprite) return sprite;
    constexpr int fineness = 2;
    // Radius 8 gives reach 16 and side 34: two corners and 2 pixels between them to stretch.
    const int reach = radius * fineness, side = 2 * reach + 2;
    std::vector<uint8_t> pixels;
    for (int i = 0; i < side * side; ++i) {
        const float distance = glm::length(vec2(i % side, i / side) + 0.5f - float(side) / 2);
        pixels.insert(pixels.end(), 4, uint8_t(std::clamp(float(side) / 2 + 0.5f - distance, 0.f, 1.f) * 255));
    }
    return sprite = make<Sprite>("", make<Texture>(side, side, std::move(pixels)), Rect{0, 0, float(side), float(side)}, vec4(float(reach)),
                                 vec2(0.5f), float(fineness));
}

void HtmlView::onPointerClick(const PointerEvent& event) {
    const Rect area = content()->area();
    const vec3 local = content()->toLocal(event.world);
    const vec2 point(local.x - area.x, area.top() - local.y);
    const auto link = std::ranges::min_element(page_.links, {}, [point](auto& link) { return distanceTo(link.place, point); });
    if (link == page_.links.end() || distanceTo(link->place, point) > linkReach || link->address.starts_with("#")) return;
    const Text address = addressOf(link->address);
    if (address.empty()) return;
    onLink();
    // The address is a copy of its own by now, since load() empties page_.links.
    isOwn(address) ? load(address) : void(Device::browser->open(address));
}
