/*
 * Checks three kinds of pool that hand out scene objects and take them back for later use. Each
 * test makes its own HeadlessHost and builds its objects inside Do. MakeRow is the factory given
 * to the two component pools, while Pool builds its stock from templates. Comparing objects by
 * identity shows whether one was used again or made anew.
 */
using Corvane.Core;
using Corvane.Stages;

namespace Corvane.Tests;

public class PoolTests
{
    sealed class Row : Component;

    static Row MakeRow(SceneObject? parent) => new SceneObject("Row", parent).Add(new Row());

    [Fact]
    public void Effects_are_made_ahead_and_taken_back()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var pool = new SceneObject("Effects").Add(new Pool(
                new PoolTemplate(PoolObjectType.ParticleSystem, 2, made => made.Add(new Row())),
                new PoolTemplate(PoolObjectType.SpriteRenderer, 1, _ => { })));
            Assert.Equal([false, false, false], pool.Object.Children.Select(child => child.Active));

            // Two were made ahead, so the third has to be made on demand.
            var taken = Enumerable.Range(0, 3).Select(_ => pool.GetPoolObject<Row>(PoolObjectType.ParticleSystem)).ToList();
            Assert.Equal(3, taken.Distinct().Count());
            Assert.All(taken, row => Assert.True(row.Object.Active));

            pool.ReturnObjectToPool(taken[1].Get<PoolObject>()!);
            // The second return must not put the object in the stock twice: the next call gives
            // taken[1], and the one after it a new object, not the destroyed taken[0] either.
            pool.ReturnObjectToPool(taken[1].Get<PoolObject>()!);
            taken[0].Object.Destroy();
            Assert.Same(taken[1], pool.GetPoolObject<Row>(PoolObjectType.ParticleSystem));
            Assert.DoesNotContain(pool.GetPoolObject<Row>(PoolObjectType.ParticleSystem), taken);
        });
    }

    [Fact]
    public void Rows_in_use_keep_their_order()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var list = new SceneObject("List");
            var first = MakeRow(list);
            var pool = new ComponentPoolExtended<Row>(MakeRow, list, cacheInChildren: true, dontDisable: true);
            Assert.Equal([first], pool.Active);

            var second = pool.GetObject("Second", isActivate: true);
            var third = pool.GetObject();
            // The number is a place among the rows in use: 1 gives second, so nothing new is
            // drawn.
            Assert.Same(second, pool.GetObject(true, 1));
            // Rows are given back from place 1 on, so third goes as well; both are drawn again
            // below in their old order.
            pool.ReturnToPool(1);
            Assert.Equal([first], pool.Active);
            Assert.False(second.Object.Active);
            Assert.Same(second, pool.GetObject());
            Assert.Same(third, pool.GetObject(true, 5));
        });
    }

    [Fact]
    public void A_returned_object_comes_back_once_under_its_new_name()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            var pool = new ComponentPool<Row>(MakeRow);
            var row = pool.GetObject("a");
            pool.ReturnToPool(row);
            pool.ReturnToPool(row);
            Assert.Same(row, pool.GetObject("b", isActivateGO: true));
            Assert.Equal("b", row.Object.Name);
            Assert.NotSame(row, pool.GetObject());
        });
    }

    [Fact]
    public void Rows_that_are_there_already_are_hidden_and_handed_out_first_in_their_order()
    {
        using var host = new HeadlessHost();
        host.Do(() =>
        {
            // The list has a Row of its own, which must not count as one of its children, or the
            // pool would hide the whole list.
            var list = MakeRow(null).Object;
            Row[] rows = [MakeRow(list), MakeRow(list)];
            rows[1].Object.Active = false;
            var pool = new ComponentPool<Row>(MakeRow, list, cacheInChildren: true);
            Assert.Equal((true, false), (list.Active, rows[0].Object.Active));
            Assert.Equal(rows, new[] { pool.GetObject(), pool.GetObject() });
            Assert.Throws<ArgumentNullException>(() => new ComponentPool<Row>(null!));
        });
    }
}
