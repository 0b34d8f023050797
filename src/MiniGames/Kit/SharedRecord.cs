using System.Reflection;

namespace Kit;

/// <summary>A number that is earned and spent: what each window of the client adds to it counts.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CountedAttribute : Attribute;

/// <summary>
/// Records in files that several windows of the client may change, each for itself. Whoever writes takes the newest record from the file, and
/// changes in it only what he has changed himself.
/// </summary>
public static class SharedRecord
{
    /// <summary>Changes a record as another one has changed: of lists what was added and taken out, of numbers that are counted how much.</summary>
    public static void Follow<T>(T record, T before, T now) where T : class
    {
        foreach (var field in FieldsOf<T>())
        {
            var (old, wanted) = (field.GetValue(before), field.GetValue(now));
            if (wanted is List<int> list)
            {
                var known = old as List<int> ?? [];
                var kept = field.GetValue(record) as List<int> ?? [];
                field.SetValue(record, kept.Where(item => list.Contains(item) || !known.Contains(item))
                    .Concat(list.Where(item => !known.Contains(item) && !kept.Contains(item))).ToList());
            }
            else if (field.IsDefined(typeof(CountedAttribute)))
            {
                field.SetValue(record, (int)field.GetValue(record)! + (int)wanted! - (int)old!);
            }
            else if (!Equals(old, wanted))
            {
                field.SetValue(record, wanted);
            }
        }
    }

    internal static FieldInfo[] FieldsOf<T>() => typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public);
}
