namespace ZizuVere;

/// <summary>The flag at the end of the course: the first one there has won.</summary>
[Order(20)]
public sealed class EndTriggerGameOver : ComponentSingleton<EndTriggerGameOver>
{
    public bool isOver => GameManagerZizuVere.Instance!.isOver;

    protected override void OnFixedUpdate()
    {
        var race = GameManagerZizuVere.Instance!;
        foreach (var racer in race.Racers)
            if (!race.isOver && !racer.IsDown && !racer.IsInJiGuan && racer.Place.Y >= race.Finish) race.Arrive(racer);
    }
}
