/*
 * Runs each request as one transaction under one lock. answer sets the moment, run identifies the
 * player, calls the route and commits, and end rolls back whatever wasn't committed and drops the
 * opened holdings. Players and shared rows are opened on demand into open_, so different parts of
 * a request work on the same objects. change gives the server's own work the same frame.
 */
#include "server/Game.h"

#include <openssl/crypto.h>
#include <openssl/rand.h>

#include <fstream>

#include "data/Filler.h"
#include "data/records/System.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "server/rules/Ranks.h"
#include "server/rules/Transfers.h"
#include "server/store/Store.h"

namespace {
constexpr TimeSpan clockStoredEvery{60 * 1000};  // while nothing else changes

struct W_WORLD : Record<W_WORLD> {
    INT(LAST_USER_ID, 1000);
    INT(SEED, 0);
};

struct W_BUNDLE : Record<W_BUNDLE> {
    TXT(NAME, "");
    TXT(MARK, "");  // of its content
    INT(VERSION, 0);
};

Text refusalText(Code code) {
    Reply reply;
    reply.refuse(code);
    return reply.text();
}
}  // namespace

// An empty secret matches nothing, not even an empty text. CRYPTO_memcmp takes the same time
// wherever the texts differ, so the time tells nothing about how much was right.
bool sameSecret(std::string_view given, std::string_view secret) {
    return !secret.empty() && given.size() == secret.size() && CRYPTO_memcmp(given.data(), secret.data(), secret.size()) == 0;
}

Text secretText(int bytes) {
    std::vector<unsigned char> random(bytes);
    // Without random bytes the secret could be guessed, so the program ends instead.
    if (RAND_bytes(random.data(), bytes) != 1) std::abort();
    Text text;
    for (unsigned char byte : random) text += "0123456789abcdef"[byte >> 4], text += "0123456789abcdef"[byte & 15];
    return text;
}

Game::Game(Options given)
    : options(std::move(given)), store_(std::make_unique<Store>(options.state.empty() ? "" : options.state + ".db")),
      tables_(options.content + "/tables") {
    store_->setDamagedAside("shared/");  // all but what is a player's own
    // Comes before change, which asks the clock for its moment. The row opened here stays in open_
    // and is saved by the commit in change.
    clock.resume(shared("world").one<W_CLOCK>(), options.clock);
    change([this] {
        W_WORLD& world = shared("world").one<W_WORLD>();
        if (world.SEED == 0) {
            // Three bytes are six hex digits, so this gives 1 to 16777216; 0 means that no seed
            // has been drawn yet.
            world.SEED = std::stoi(secretText(3), nullptr, 16) + 1;
            // The world's row can be new while there are players already. Their highest id is
            // taken over so that addPlayer doesn't give one out again.
            for (int id : playerIds()) world.LAST_USER_ID = std::max(world.LAST_USER_ID, id);
        }
        seed_ = options.seed.value_or(world.SEED);
        readBundles();
    });
}

Game::~Game() = default;

Text Game::answer(std::string_view script, const JsonValue& parameters) {
    std::lock_guard lock(mutex);
    const Routes::Route* route = Routes::find(script);
    if (!route) {
        logError("there is no request " + Text(script));
        return refusalText(Code::parameter);
    }
    begin(travel(parameters["TIME_MACHINE_TIME"].view()).value_or(clock.now()));
    Text reply;
    try {
        reply = run(*route, parameters);
    } catch (const Refusal& refusal) {
        reply = refusalText(refusal.code);
    } catch (const ConversionError& fault) {
        logError(Text(script) + ": " + fault.what());
        reply = refusalText(Code::parameter);
    } catch (const std::exception& fault) {
        logError(Text(script) + ": " + fault.what());
        reply = refusalText(Code::server);  // the player may ask again
    }
    // Reached after a refusal or a logged exception as well, so that half-done changes don't leak
    // into the next request.
    end();
    return reply;
}

Text Game::run(const Routes::Route& route, const JsonValue& parameters) {
    Player* player = identify(parameters);
    if (route.kind == Routes::asks || route.kind == Routes::changes) {
        require(player, Code::authentication);
        const Text& session = player->account.SESSION_ID;
        require(session.empty() || sameSecret(parameters["SESSION_ID"].view(), session), Code::otherSession);
    }

    const Text transaction = parameters["TRANSACTIONID"].text(parameters["TRANSACTION"].text(""));
    const bool once = (route.kind == Routes::changes || route.kind == Routes::changesAnyone) && !transaction.empty();
    // Those who aren't identified share the number 0, under which identify later forgets the
    // answer that made an account.
    const int asker = player ? player->id() : 0;
    const Text key = format("{0} {1}", route.script, transaction);
    // A request sent again gets the answer of the first time and isn't carried out twice. The key
    // contains the script, so one transaction number may serve two different requests.
    if (const auto kept = once ? store_->answer(asker, key) : std::nullopt) {
        require(!kept->empty(), Code::outOfStep);
        return *kept;
    }

    // Gives routes without an identified player something to refer to. It isn't in open_, so
    // commit doesn't save it.
    Player nobody(*this);
    Reply reply;
    Request request{*this, player ? *player : nobody, parameters, reply, key};
    route.run(request);
    const Text text = reply.text();
    // Returns before commit, so a refused request changes nothing; its answer isn't kept either,
    // and the same transaction can be tried again.
    if (reply.refused()) return text;
    // Kept before the commit, so that the answer is stored together with the changes it reports.
    if (once) store_->keepAnswer(asker, key, text);
    commit();
    return text;
}

void Game::change(const std::function<void()>& work, std::optional<DateTime> moment) {
    std::lock_guard lock(mutex);
    begin(moment.value_or(clock.now()));
    // Makes commit store the clock even if the work changes nothing.
    storedTime_ = {};
    try {
        work();
        commit();
    } catch (...) {
        end();
        throw;
    }
    end();
}

void Game::close() {
    // Requests that come later wait here for the lock instead of finding the store gone.
    mutex.lock();  // for good
    store_.reset();
}

void Game::begin(const DateTime& moment) {
    moment_ = moment;
    tables_.setNow(moment);
}

void Game::end() {
    store_->rollBack();
    open_.clear();
    moment_.reset();
    actorId_ = 0;
}

void Game::undo() {
    for (auto& [name, holdings] : open_) holdings->revert();
}

void Game::commit() {
    bool changed = false;
    // With || instead of |=, the first change would keep the remaining holdings from being saved.
    for (auto& [name, holdings] : open_) changed |= holdings->save();
    const DateTime time = clock.now();
    // With the clock last stored at 12:00:00, a request without changes leaves it alone at
    // 12:00:30 and stores it again at 12:01:01.
    if (changed || time > storedTime_ + clockStoredEvery) {
        storedTime_ = time;
        W_CLOCK& stored = shared("world").one<W_CLOCK>();
        stored.LATEST = (time + TimeSpan{999}).text();
        stored.DEVICE = DateTime::now().text();
        shared("world").save();
    }
    store_->commit();
}

int64_t Game::timeStamp() const {
    constexpr int64_t zone = 9 * 60 * 60;  // they are read off a clock in Japan
    return now().toUnix() - zone;
}

Player* Game::identify(const JsonValue& parameters) {
    Player* asking = actor(int(parameters["USER_ID"].whole()));
    if (!asking || !sameSecret(parameters["UUID"].view(), asking->status.UUID)) return nullptr;
    P_ACCOUNT& account = asking->account;
    // The client has come back with the session it was given at its start, which shows that the
    // answer has reached it.
    const bool hasStarted = !account.STARTED_VERSION.empty() && sameSecret(parameters["SESSION_ID"].view(), account.SESSION_ID);
    if (account.CREATION.empty() && !account.IS_HANDED_OVER && !hasStarted) return asking;
    if (hasStarted) asking->status.APP_VERSION = std::exchange(account.STARTED_VERSION, "");
    // The account has arrived on its device: from now on neither the answer that made it nor its code opens it.
    store_->forgetAnswer(0, std::exchange(account.CREATION, ""));
    if (std::exchange(account.IS_HANDED_OVER, 0)) asking->rows<P_TRANSFER>().clear();
    // Committed on its own, so that this lasts even if the request itself is then refused.
    commit();
    return asking;
}

std::unique_ptr<Player> Game::readPlayer(int id) {
    return std::make_unique<Player>(*this, id, store_.get(), id != actorId_);
}

Player* Game::player(int id) {
    const Text name = "player/" + toText(id);
    if (auto* known = open_.find(name)) return static_cast<Player*>(known->get());
    std::unique_ptr<Player> player = readPlayer(id);
    // Without a level there is no such player. He isn't put into open_, so asking for an unknown
    // id stores nothing.
    if (player->status.LV < 1) return nullptr;
    Ranks::refresh(*player);
    player->settle();
    return static_cast<Player*>((open_[name] = std::move(player)).get());
}

Player* Game::actor(int id) {
    // Set first, because readPlayer compares the id with it to tell Player whether this is
    // somebody other than the one who asks.
    actorId_ = id;
    return player(id);
}

Player& Game::addPlayer() {
    const int id = ++shared("world").one<W_WORLD>().LAST_USER_ID;
    // Opened directly, as player would turn away somebody who has no level yet. The raised
    // LAST_USER_ID is saved by the same commit.
    return static_cast<Player&>(*(open_["player/" + toText(id)] = readPlayer(id)));
}

std::vector<int> Game::playerIds() {
    std::vector<int> ids;
    for (const Text& owner : store_->owners("player/", "U_STATUS")) ids.push_back(readInt(split(owner, "/").back()).value_or(0));
    return ids;
}

Holdings& Game::shared(const Text& name) {
    const Text owner = "shared/" + name;
    auto& holdings = open_[owner];
    if (!holdings) holdings = std::make_unique<Holdings>(store_.get(), owner);
    return *holdings;
}

/// Clients take a higher version for a newer one. So a bundle gets the time at which this store has first seen its content.
void Game::readBundles() {
    bundles_ = make<ListOf<M_ASSET_BUNDLE_LIST_2>>();
    std::ifstream stream(options.content + "/bundles.tsv");
    for (std::string line; std::getline(stream, line);) {
        const std::vector<Text> places = split(line, "\t");
        if (places.size() < 3) continue;
        W_BUNDLE& seen = shared("bundles").row(&W_BUNDLE::NAME, places[0]);
        // The version changes only with the mark. It rises even when the clock has been set back:
        // after 2000, a time of 1500 gives 2001.
        if (std::exchange(seen.MARK, places[2]) != places[2]) seen.VERSION = std::max(seen.VERSION + 1, int(DateTime::unixNow()));
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = places[0];
        row->ASSET_BUNDLE_PATH = places[1];
        row->VERSION = seen.VERSION;
        bundles_->push_back(row);
    }
}

const ListOf<M_ASSET_BUNDLE_LIST_2>& Game::bundles() const { return *bundles_; }
