#include "server/Game.h"

#include <openssl/rand.h>

#include <fstream>

#include "data/Filler.h"
#include "data/records/System.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "net/EncryptDecrypt256.h"

namespace {
constexpr size_t answersKept = 32;     // a client repeats its last request only

/// The same day and time in the last year of the service, which ended in September 2020.
DateTime inService(const DateTime& today) {
    return {today.month() >= 9 ? 2019 : 2020, today.month(), today.day(), today.hour(), today.minute(), today.second()};
}
}  // namespace

Text secretText(int bytes) {
    std::vector<unsigned char> random(bytes);
    if (RAND_bytes(random.data(), bytes) != 1) std::abort();
    Text text;
    for (unsigned char byte : random) text += "0123456789abcdef"[byte >> 4], text += "0123456789abcdef"[byte & 15];
    return text;
}

Game::Game(Text content, Text stateFile) : content_(std::move(content)), stateFile_(std::move(stateFile)), tables_(content_ + "/tables") {
    setNow(inService(DateTime::now()));
    if (!stateFile_.empty()) load();
}

Text Game::answer(std::string_view script, const JsonValue& parameters) {
    std::lock_guard lock(mutex);
    Reply reply;
    const Routes::Route* route = Routes::find(script);
    if (!route) {
        logError("there is no request " + Text(script));
        reply.refuse(Code::parameter);
        return reply.text();
    }
    Player* player = identify(parameters);
    if (!player && route->kind < Routes::asksAnyone) {
        reply.refuse(Code::authentication);
        return reply.text();
    }

    const bool once = route->kind == Routes::changes || route->kind == Routes::changesAnyone;
    const Text transaction = parameters["TRANSACTIONID"].text(parameters["TRANSACTION"].text(""));
    const Text key = format("{0} {1} {2}", script, player ? player->id() : 0, transaction);
    if (once && !transaction.empty())
        for (const Answer& answer : answers_)
            if (answer.key == key) return answer.reply;

    Player nobody;
    Request request{*this, player ? *player : nobody, parameters, reply};
    recover(request.player);
    try {
        route->run(request);
    } catch (const ConversionError& fault) {
        logError(Text(script) + ": " + fault.what());
        reply.refuse(Code::parameter);
    }
    const Text text = reply.text();
    if (once && !reply.refused()) {
        answers_.push_back({key, text});
        if (answers_.size() > answersKept) answers_.pop_front();
        save();
    }
    return text;
}

void Game::forgetAnswers(std::string_view script) {
    const Text start = Text(script) + " ";
    std::erase_if(answers_, [&start](const Answer& answer) { return answer.key.starts_with(start); });
}

int Game::timeStamp() const {
    constexpr int64_t zone = 9 * 60 * 60;  // they are read off a clock in Japan
    return int(now().toUnix() - zone);
}

Player* Game::identify(const JsonValue& parameters) {
    Player* asking = player(int(parameters["USER_ID"].whole()));
    if (!asking || parameters["UUID"].view() != asking->status.UUID) return nullptr;
    // The account has arrived: from now on its code opens nothing any more.
    const Transfer* transfer = transfers.find(toText(asking->id()));
    if (transfer && transfer->handedOver) {
        transfers.remove(toText(asking->id()));
        save();
    }
    return asking;
}

/// Stamina comes back with time, a point after every so many minutes.
void Game::recover(Player& player) {
    U_STATUS& status = player.status;
    const int stamp = timeStamp(), step = std::max(readInt(tables_.setting("STM_HEAL_MINUTE")).value_or(1), 1) * 60;
    if (status.STM >= status.STM_MAX || status.STM_HEAL_DATE > stamp) {
        status.STM_HEAL_DATE = stamp;
        return;
    }
    const int points = (stamp - status.STM_HEAL_DATE) / step;
    status.STM = std::min(status.STM + points, status.STM_MAX);
    status.STM_HEAL_DATE += points * step;
}

Player& Game::addPlayer() {
    int id = 1001;
    while (player(id)) ++id;
    Player& added = players_[toText(id)];
    added.status.USER_ID = id;
    return added;
}

Player* Game::player(int id) { return players_.find(toText(id)); }

ListOf<M_ASSET_BUNDLE_LIST_2> Game::bundles() const {
    ListOf<M_ASSET_BUNDLE_LIST_2> rows;
    std::ifstream stream(content_ + "/bundles.tsv");
    for (std::string line; std::getline(stream, line);) {
        const std::vector<Text> places = split(line, "\t");
        if (places.size() < 3) continue;
        auto row = make<M_ASSET_BUNDLE_LIST_2>();
        row->ASSET_BUNDLE_NAME = places[0];
        row->ASSET_BUNDLE_PATH = places[1];
        row->VERSION = readInt(places[2]).value_or(1);
        rows.push_back(row);
    }
    return rows;
}

void Game::save() {
    if (stateFile_.empty()) return;
    JsonWriter json;
    json.object().key("players").list();
    for (auto& [id, player] : players_) player.write(json);
    json.end().key("answers").list();
    for (const Answer& answer : answers_) json.list().value(answer.key).value(answer.reply).end();
    json.end().key("transfers").list();
    for (auto& [id, transfer] : transfers) {
        json.object().key("userId").value(transfer.userId).key("salt").value(transfer.salt).key("hash").value(transfer.hash);
        json.key("until").value(transfer.until).key("handedOver").value(transfer.handedOver).end();
    }
    // It holds passwords and what proves who somebody is.
    Files::write(stateFile_, EncryptDecrypt256().EncryptRJ256(json.end().end().text()));
}

void Game::load() {
    auto stored = Files::read(stateFile_);
    if (!stored) return;
    const Json json = Json::parse(EncryptDecrypt256().DecryptRJ256(*stored).value_or(""));
    if (!json) {
        logError("the players can't be read; their file is kept as " + stateFile_ + ".damaged");
        Files::write(stateFile_ + ".damaged", *stored);
        return;
    }
    for (const JsonValue& row : json.root()["players"]) {
        Player player;
        player.read(row);
        players_.set(toText(player.id()), std::move(player));
    }
    for (const JsonValue& row : json.root()["answers"]) answers_.push_back({row[0].text(), row[1].text()});
    for (const JsonValue& row : json.root()["transfers"])
        transfers.set(toText(row["userId"].whole()), {int(row["userId"].whole()), row["salt"].text(), row["hash"].text(),
                                                      row["until"].text(), row["handedOver"].boolean()});
}
