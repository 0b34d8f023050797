using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>Puts the cars and obstacles of the current level on the board and takes them away again.</summary>
public static class LevelObjectsSpawner
{
    /// <summary>Given to the cars in turn: orange, sky, pine, lemon, cherry. The paint shows them 2.4 times as bright.</summary>
    public static readonly Color[] colors = [Color.Rgb(0x673C10), Color.Rgb(0x2E5A6A), Color.Rgb(0x0A4D40), Color.Rgb(0x695E21), Color.Rgb(0x5D1B14)];

    private static readonly PerGame<Lot> lot = new(() => new([], [], []));

    private static List<MovableController> movables => lot.Value.Movables;

    private static List<ObstacleController> obstacles => lot.Value.Obstacles;

    private static List<(MovableObjectData Data, MovableState State)> savedMovables => lot.Value.Saved;

    /// <summary>The cars that have not left yet.</summary>
    public static IReadOnlyList<MovableController> Movables => movables;

    public static int MovablesCount => movables.Count;

    public static bool IsMovablesEmpty => movables.Count == 0;

    public static MovableController GetCar(int index) => movables[index];

    /// <param name="scaled">At full size; else they wait to be grown.</param>
    public static void SpawnObstacles(bool scaled)
    {
        obstacles.Clear();
        foreach (var data in LevelController.CurrentLevel.obstacles)
        {
            var obstacle = LevelPoolHandler.GetObstaclePool(data.Obstacle).GetPooledComponent()!;
            obstacle.Init(data);
            obstacle.Transform.LocalScale = scaled ? Vector3.One : Vector3.Zero;
            obstacles.Add(obstacle);
        }
    }

    /// <inheritdoc cref="SpawnObstacles"/>
    public static void SpawnCars(bool scaled)
    {
        movables.Clear();
        foreach (var data in LevelController.CurrentLevel.MovableObjects)
        {
            var car = LevelPoolHandler.GetMovablePool(data.MovableObject).GetPooledComponent()!;
            car.Init(data, colors[movables.Count % colors.Length]);
            car.Transform.LocalScale = scaled ? Vector3.One : Vector3.Zero;
            movables.Add(car);
        }
    }

    /// <summary>Remembers the cars as they stand and drive now.</summary>
    public static void SaveCars()
    {
        savedMovables.Clear();
        foreach (var car in movables) savedMovables.Add((car.Data, car.CreateState()));
    }

    /// <summary>Puts them back in the place of those that are there now.</summary>
    public static void RestoreCarsFromSave()
    {
        LevelPoolHandler.ReturnMovablesToPool();
        movables.Clear();
        foreach (var (data, state) in savedMovables)
        {
            var car = LevelPoolHandler.GetMovablePool(data.MovableObject).GetPooledComponent()!;
            car.Transform.LocalScale = Vector3.One;
            car.Init(state, data);
            movables.Add(car);
        }

        savedMovables.Clear();
    }

    public static void RemoveCar(MovableController movable)
    {
        movables.Remove(movable);
        movable.Disable();
    }

    public static void DisableMovables()
    {
        foreach (var car in movables) car.Disable();
    }

    /// <summary>Only this car can be touched; the others turn grey.</summary>
    public static void SetInteractables(MovableController interactableCar)
    {
        foreach (var car in movables) car.SetInteractable(car == interactableCar);
    }

    public static void ResetInteractables()
    {
        foreach (var car in movables) car.SetInteractable(true);
    }

    /// <summary>The cars of the level pop up one after another.</summary>
    public static IEnumerator SpawnBounceCars()
    {
        SpawnCars(false);
        yield return InTurn(movables, static car => Grow(car.Transform), GameAudioController.PlayBounceSpawn);
        yield return PauseFor(movables.Count) * movables.Count + 0.5f;
    }

    public static IEnumerator SpawnBounceObstacles()
    {
        SpawnObstacles(false);
        return InTurn(obstacles, static obstacle => Grow(obstacle.Transform), GameAudioController.PlayBounceSpawn);
    }

    /// <summary>They shrink away one after another.</summary>
    public static IEnumerator HideBounceCars()
    {
        yield return InTurn(movables, static car => Shrink(car.Transform, car.Disable), GameAudioController.PlayBounceHide);
        yield return PauseFor(movables.Count) * movables.Count + 0.5f;
        // Those that were bought meanwhile are still there.
        DisableMovables();
        movables.Clear();
    }

    public static IEnumerator HideBounceObstacles()
    {
        yield return InTurn(obstacles, static obstacle => Shrink(obstacle.Transform, obstacle.Disable), GameAudioController.PlayBounceHide);
        yield return PauseFor(obstacles.Count) * obstacles.Count + 0.5f;
        obstacles.Clear();
        LevelPoolHandler.ReturnObstaclesToPool();
    }

    /// <summary>Each one is heard a little higher than the one before.</summary>
    private static IEnumerator InTurn<T>(List<T> things, Action<T> act, Action<float> play)
    {
        var pause = PauseFor(things.Count);
        var all = things.ToArray();
        for (var i = 0; i < all.Length; i++)
        {
            act(all[i]);
            play(PitchOf(i, all.Length));
            yield return pause;
        }
    }

    private static float PauseFor(int count) => count < 5 ? 0.05f : count < 10 ? 0.03f : 0.016f;

    private static float PitchOf(int index, int count) => 0.75f + 0.5f * index / count;

    private static void Grow(Transform target) =>
        target.DOScale(0.5f, 0.15f).OnComplete(() => target.DOScale(1, 0.35f).SetEasing(Ease.Type.BackOut));

    private static void Shrink(Transform target, Action gone) =>
        target.DOScale(0.5f, 0.35f).SetEasing(Ease.Type.BackIn).OnComplete(() => target.DOScale(0, 0.15f).OnComplete(() =>
        {
            target.Object.SetActive(false);
            target.LocalScale = Vector3.One;
            gone();
        }));

    private sealed record Lot(List<MovableController> Movables, List<ObstacleController> Obstacles, List<(MovableObjectData Data, MovableState State)> Saved);
}
