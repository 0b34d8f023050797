-- Texts that are pairs of English and Chinese.

local tables = require 'tables'

local words = {}

local function is_chinese() return tables.language() == 'zh' end

function words.of(pair) return pair[is_chinese() and 2 or 1] end

local function fixed(english, chinese)
  return function() return is_chinese() and chinese or english end
end

words.missed = fixed('Missed', '闪开')
words.round = fixed('Round', '回合')
words.skip = fixed('Skip', '跳过')
words.victory = fixed('Victory!', '胜利！')
words.defeat = fixed('So close!', '差一点！')
words.again = fixed('Again', '再来')
words.done = fixed('Done', '完成')
words.pause = fixed('Pause', '暂停')
words.go_on = fixed('Go on', '继续')
words.leave = fixed('Leave', '离开')
words.ours = fixed('You', '我方')
words.theirs = fixed('Them', '对方')

-- The ranks of heroes, by the numbers that their sheets ask with.
local ranks = { [60110] = { 'Recruit', '新兵' }, [60042] = { 'Veteran', '老兵' }, [60043] = { 'Champion', '勇士' }, [60044] = { 'Legend', '传奇' } }

Zuz.Base.UtilityTool.GetLanguage = function(number) return ranks[number] and words.of(ranks[number]) or '' end

return words
