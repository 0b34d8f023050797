namespace Zuz.Script;

/// <summary>Picks heroes for a line-up so that each condition is met by one of them. The first ones that fit are taken.</summary>
public class HeroLineupResolve
{
    public class Hero
    {
        public int id;

        /// <summary>A bit for each condition that the hero meets.</summary>
        public uint cflag;
    }

    public class Condition
    {
        /// <summary>1 for the faction, 2 for the class, 3 for the least number of stars.</summary>
        public int qualifyType;

        public int qualifyNumber;
    }

    public List<Hero> heroList = [];
    public List<Condition> condList = [];

    /// <summary>All conditions.</summary>
    public uint FinalConditionMask;

    /// <summary>Those that were still open in the last step of the search.</summary>
    public uint finalCon;

    public void AddCondition(int type, int num) => condList.Add(new() { qualifyType = type, qualifyNumber = num });

    /// <summary>To be called after all conditions were added.</summary>
    public void AddHero(int id, int faction, int classes, int star) => heroList.Add(new()
    {
        id = id,
        cflag = MaskOf(condition => condition.qualifyType switch
        {
            1 => faction == condition.qualifyNumber,
            2 => classes == condition.qualifyNumber,
            3 => star >= condition.qualifyNumber,
            _ => false,
        }),
    });

    /// <summary>The heroes by their numbers, others after those that were needed; nothing when not all conditions can be met.</summary>
    public List<int>? Resolve(int size)
    {
        var heroState = new bool[heroList.Count];
        var result = new List<int>();
        finalCon = FinalConditionMask = MaskOf(_ => true);
        if (!Recursive(heroState, heroList.Count, FinalConditionMask, size, result)) return null;
        for (var i = 0; i < heroList.Count && result.Count < size; i++)
            if (!heroState[i]) result.Add(heroList[i].id);
        return result;
    }

    /// <summary>The places of the conditions that were left open.</summary>
    public List<int> GetFinalConditionResult() => [.. Enumerable.Range(0, condList.Count).Where(i => (finalCon & (1u << i)) != 0)];

    /// <param name="heroState">Who is picked.</param>
    /// <param name="condMask">The open conditions.</param>
    /// <param name="result">The one picked last stands first.</param>
    public bool Recursive(bool[] heroState, int heroRemainNumber, uint condMask, int heroNeedSelect, List<int> result) =>
        Search(heroState, heroRemainNumber, condMask, heroNeedSelect, result, []);

    /// <param name="hopeless">
    /// What so many heroes could not meet, and what was open then. That holds whoever was picked before: they meet none of it.
    /// </param>
    private bool Search(bool[] heroState, int heroRemainNumber, uint condMask, int heroNeedSelect, List<int> result,
        Dictionary<(uint Open, int Heroes), uint> hopeless)
    {
        if (condMask == 0) return true;
        if (heroRemainNumber == 0 || heroNeedSelect == 0) return false;
        if (hopeless.TryGetValue((condMask, heroNeedSelect), out var open))
        {
            finalCon = open;
            return false;
        }

        for (var i = 0; i < heroList.Count; i++)
        {
            var hero = heroList[i];
            if (heroState[i] || (hero.cflag & condMask) == 0) continue;
            finalCon = condMask & ~hero.cflag;
            heroState[i] = true;
            if (Search(heroState, heroRemainNumber - 1, finalCon, heroNeedSelect - 1, result, hopeless))
            {
                result.Add(hero.id);
                return true;
            }

            heroState[i] = false;
        }

        hopeless[(condMask, heroNeedSelect)] = finalCon;
        return false;
    }

    private uint MaskOf(Predicate<Condition> isMet)
    {
        var mask = 0u;
        for (var i = 0; i < condList.Count; i++)
            if (isMet(condList[i])) mask |= 1u << i;
        return mask;
    }
}
