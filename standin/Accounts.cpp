/*
 * Checks passwords and phone codes against hashes, and holds up whoever guesses. Accounts live in
 * one map under one lock: a check copies the account out, computes the hash without the lock, and
 * takes the lock again to write the outcome, so the account may have changed in between. Passwords
 * and codes share one check but count wrong tries apart, and the two allow calls wear those counts
 * down.
 */
#include "Accounts.h"

#include <random>

namespace standin {
namespace {

constexpr std::size_t LONGEST_NAME = 96;  // bytes: some 32 characters. Names fill the save file

// The caller holds the lock. Counts in the map are at least 1, so a name leaves it on reaching
// zero: 5 becomes 4 and frees one try, 1 is dropped.
void forgiveOne(std::map<std::string, int>& wrong) {
  for (auto& [name, tries] : wrong) --tries;
  std::erase_if(wrong, [](const auto& entry) { return entry.second == 0; });
}

}  // namespace

Accounts::Answer Accounts::logIn(const std::string& name, const std::string& password) {
  if (name == DEMO_ACCOUNT) return Answer::right;
  // For a known name this does nothing, so the result is not needed. An empty password must not
  // leave a new account behind.
  if (!password.empty()) add(name);
  return checkPassword(name, password);
}

bool Accounts::isValidName(const std::string& name) { return !name.empty() && name.size() <= LONGEST_NAME; }

bool Accounts::exists(const std::string& name) const { return name == DEMO_ACCOUNT || find(name); }

bool Accounts::add(const std::string& name) {
  if (!isValidName(name) || name == DEMO_ACCOUNT) return false;
  const std::lock_guard lock(mutex_);
  return byName_.try_emplace(name).second;
}

Accounts::Answer Accounts::checkPassword(const std::string& name, const std::string& password) {
  const auto account = find(name);
  if (!account || password.empty()) return Answer::wrong;
  // Two threads may both see no password. The one that comes second gets false and is checked
  // against the password of the first, which `check` looks up afresh.
  if (!account->password.isSet() && setFirstPassword(name, Password::of(password))) return Answer::right;
  return check(name, &Account::password, password, wrongPasswords_);
}

void Accounts::setPassword(const std::string& name, const std::string& password) {
  const Password changed = Password::of(password);
  const std::lock_guard lock(mutex_);
  byName_.at(name).password = changed;
  wrongPasswords_.erase(name);
}

std::string Accounts::drawPhoneCode(const std::string& name) {
  std::random_device source;  // the system's own, fit for secrets
  const std::string code = std::to_string(std::uniform_int_distribution(100'000, 999'999)(source));
  const Password hash = Password::of(code);
  const std::lock_guard lock(mutex_);
  byName_.at(name).phoneCode = hash;
  wrongCodes_.erase(name);
  return code;
}

Accounts::Answer Accounts::checkPhoneCode(const std::string& name, const std::string& code) {
  return check(name, &Account::phoneCode, code, wrongCodes_);
}

bool Accounts::hasPhone(const std::string& name) const {
  const auto account = find(name);
  return account && !account->phone.empty();
}

void Accounts::setPhone(const std::string& name, const std::string& number) {
  const std::lock_guard lock(mutex_);
  byName_.at(name).phone = number;
}

void Accounts::allowOnePassword() {
  const std::lock_guard lock(mutex_);
  forgiveOne(wrongPasswords_);
}

void Accounts::allowOneCode() {
  const std::lock_guard lock(mutex_);
  forgiveOne(wrongCodes_);
}

pv::Json Accounts::save() const {
  const std::lock_guard lock(mutex_);
  return pv::Json().set("byName", saved::write(byName_));
}

saved::Dropped Accounts::restore(const pv::Json& json) {
  saved::Dropped dropped;
  auto byName = saved::read<decltype(byName_)>(json["byName"], dropped);
  // Older versions had one code for everybody. Such a phone proves nothing, and is to be bound anew.
  for (auto& [name, account] : byName)
    if (!account.phoneCode.isSet()) account.phone.clear();
  const std::lock_guard lock(mutex_);
  byName_ = std::move(byName);
  return dropped;
}

// Returns a copy, since a reference would be read after the lock is released.
std::optional<Accounts::Account> Accounts::find(const std::string& name) const {
  const std::lock_guard lock(mutex_);
  const auto found = byName_.find(name);
  return found == byName_.end() ? std::nullopt : std::optional(found->second);
}

bool Accounts::setFirstPassword(const std::string& name, const Password& password) {
  const std::lock_guard lock(mutex_);
  Password& known = byName_.at(name).password;
  if (known.isSet()) return false;
  known = password;
  return true;
}

// After four wrong tries the fifth is still compared, and leaves the count at 5 if wrong. From
// then on even the right secret gets `tooManyWrong`, until an allow call brings the count to 4.
Accounts::Answer Accounts::check(const std::string& name, Password Account::*secret, const std::string& text,
                                 Tries& wrong) {
  const auto account = find(name);
  const Password known = account ? (*account).*secret : Password();
  // Returns before the count, so that names without an account don't fill the map.
  if (!known.isSet()) return Answer::wrong;
  {
    const std::lock_guard lock(mutex_);
    int& tries = wrong[name];
    if (tries >= WRONG_IN_A_ROW) return Answer::tooManyWrong;
    ++tries;  // until it proves right, so that guesses side by side count, too
  }
  if (!known.matches(text)) return Answer::wrong;
  const std::lock_guard lock(mutex_);
  wrong.erase(name);
  return Answer::right;
}

}  // namespace standin
